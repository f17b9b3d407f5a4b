#!/bin/sh -e
# Builds the engine if it must, then draws skeletons: see units_figures.cpp for the words. Files are named from the project's folder.
cd "$(dirname "$0")/../.."
[ -d build/release ] || cmake -S . -B build/release -G Ninja > /dev/null
ninja -C build/release engine > /dev/null
tool=build/release/units_figures
if [ ! -e $tool ] || [ tools/art/units_figures.cpp -nt $tool ] || [ build/release/build.ninja -nt $tool ]; then
  libs="sdl2 SDL2_image SDL2_ttf SDL2_mixer box2d fribidi sqlite3 libcurl"
  engine=$(ninja -C build/release -t inputs quelmora | sed -n 's|^CMakeFiles/engine.dir/.*o$|build/release/&|p')
  g++ -std=c++20 -O1 -Wall -Wextra -Isrc -I. $(pkg-config --cflags $libs) tools/art/units_figures.cpp $engine \
    $(pkg-config --libs $libs) -lpthread -o $tool
fi
exec $tool "$@"
