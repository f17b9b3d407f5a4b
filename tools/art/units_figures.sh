#!/bin/sh -e
# Builds the engine if it must, then draws skeletons: see units_figures.cpp for the words. Files are named from the project's folder.
cd "$(dirname "$0")/../.."
[ -d build/release ] || cmake -S . -B build/release -G Ninja > /dev/null
ninja -C build/release engine > /dev/null
tool=build/release/units_figures
if [ ! -e $tool ] || [ tools/art/units_figures.cpp -nt $tool ] || [ build/release/build.ninja -nt $tool ]; then
  libs="sdl2 SDL2_image SDL2_ttf SDL2_mixer box2d sqlite3 libcurl"
  g++ -std=c++20 -O1 -Wall -Wextra -Isrc -I. $(pkg-config --cflags $libs) tools/art/units_figures.cpp \
    $(find build/release/CMakeFiles/engine.dir -name '*.o') $(pkg-config --libs $libs) -lpthread -o $tool
fi
exec $tool "$@"
