// The version that players see, and by which servers, offers and remote configuration tell one release from another.
#pragma once

constexpr int kAppVersion = 8;
