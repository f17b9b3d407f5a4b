// What the player's record carries of his island, and of the raids on it: last week's must not strike again.
#include "base/cloud_save.h"

static const CloudKeys keys{"island_id",
                            "island_progress",
                            "start_amount",
                            "point_island",
                            "shield_amount",
                            "progress_island_fix",
                            "last_time_receive_idlechest",
                            "count_level_has_boss",
                            "step_tutorial_pp",
                            "has_other_attack",
                            "level_count_earn_shield",
                            "file_cache_attack_history.bde"};
