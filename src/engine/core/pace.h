// For a moment that deserves it, game time passes at two fifths of its pace.
#pragma once

void slowDown(float realSeconds);
