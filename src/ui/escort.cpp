/*
 * Shows on each side the drone fitted to the tank and hides the figure where there is none; a
 * figure is initialised again only when its skeleton data changes.
 */
#include "ui/escort.h"

#include "data/tanks.h"
#include "engine/ui/skeleton_view.h"

COMPONENT(Escort, Component, drones)

void Escort::show(const Tank& tank) {
  for (int side = 0; side < int(drones.size()); ++side) {
    const Drone* fitted = tank.GetDrone(side);
    SkeletonView& figure = *drones[size_t(side)];
    figure.object->setActive(fitted);
    if (!fitted || figure.data == fitted->skeletonData) continue;
    figure.data = fitted->skeletonData;
    figure.initialise();
  }
}
