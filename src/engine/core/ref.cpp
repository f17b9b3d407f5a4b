/*
 * Lends a trackable thing an anchor when one is first asked for, and takes it back for reuse when
 * the thing is loosened.
 */
#include "engine/core/ref.h"

#include "engine/core/event.h"
#include "engine/core/log.h"

namespace {
std::vector<Anchor*>& freeAnchors() {
  static auto* list = new std::vector<Anchor*>;  // never freed: references may be read until the very end
  return *list;
}
}  // namespace

Anchor* Trackable::anchor() const {
  if (gone_) return nullptr;
  if (!anchor_) {
    auto& free = freeAnchors();
    if (free.empty()) {
      auto* block = new std::array<Anchor, 256>;
      for (Anchor& a : *block) free.push_back(&a);
    }
    anchor_ = free.back();
    free.pop_back();
    anchor_->owner = const_cast<Trackable*>(this);
  }
  return anchor_;
}

void Trackable::loosen() {
  gone_ = true;
  if (!anchor_) return;
  // References that kept the old number read as none from here on, also when the anchor serves a
  // new owner.
  ++anchor_->life;
  anchor_->owner = nullptr;
  freeAnchors().push_back(anchor_);
  anchor_ = nullptr;
}

void throwNone(const char* type) { throw std::logic_error(std::string("used a reference to nothing: ") + type); }

void logException(const char* where) {
  // Rethrows the exception being handled to learn its type, so this must be called from inside a
  // catch block.
  try {
    throw;
  } catch (const std::exception& e) {
    logError(std::string("exception in ") + where + ": " + e.what());
  } catch (...) {
    logError(std::string("exception in ") + where);
  }
}
