// The stand-in's answers over real HTTP, for games on this machine: copies that are told its address play against each other.
#pragma once

namespace standinDoor {
int serve(int port);  // until it is killed; 0 takes any that is free. Prints the address. The exit code
}
