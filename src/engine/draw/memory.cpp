/*
 * Where OpenGL names llvmpipe as its renderer, touches ten blocks of 17 MiB on threads of their
 * own and frees them into the game's heap.
 */
#include "engine/draw/memory.h"

#include <SDL2/SDL.h>
#include <malloc.h>

#include <climits>
#include <cstring>
#include <future>

#include "engine/draw/atlas.h"

static bool drawnByProcessor() {
  constexpr unsigned kRenderer = 0x1f01;
  auto ask = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
  const char* name = ask ? ask(kRenderer) : nullptr;
  return name && std::strstr(name, "llvmpipe");
}

void prepareMemory() {
  constexpr size_t kPage = Atlas::kPageSize * Atlas::kPageSize * 4 + (1 << 20), kPages = 10;
  if (!drawnByProcessor()) return;
  mallopt(M_MMAP_THRESHOLD, 2 * kPage);  // or it would go back to the system when it is freed
  mallopt(M_TRIM_THRESHOLD, INT_MAX);
  // A future from std::async waits for its thread when it is destroyed, so they are kept until the
  // process ends.
  static std::vector<std::future<void>> underWay;
  for (size_t i = 0; i < kPages; ++i)
    underWay.push_back(std::async(std::launch::async, [page = std::unique_ptr<char[]>(new char[kPage])]() mutable {
      for (size_t at = 0; at < kPage; at += 4096) page[at] = 1;
      page.reset();
    }));
}
