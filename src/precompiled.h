#pragma once
#include <algorithm>
#include <array>
#include <atomic>
#include <coroutine>
#include <fstream>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <span>
#include <sstream>
#include <stdexcept>
#include <unordered_map>
#include <utility>

#include "engine/core/basics.h"
