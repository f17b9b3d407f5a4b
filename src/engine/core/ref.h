// Ref<T> is how anything outlives a frame: it reads as none once its object or component is destroyed. T may be an interface.
// Raw pointers to objects live on the stack only.
#pragma once
#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <type_traits>

class Trackable;

// One life of something trackable. Never freed, only reused for the next life.
struct Anchor {
  uint32_t life = 0;
  Trackable* owner = nullptr;
};

// What a Ref can point to: objects, components, running routines.
class Trackable {
 public:
  Trackable() = default;
  Trackable(const Trackable&) = delete;
  Trackable& operator=(const Trackable&) = delete;
  virtual ~Trackable() { loosen(); }

  Anchor* anchor() const;  // none once destroyed
  bool gone() const { return gone_; }

 protected:
  void loosen();  // from now on every reference reads as none

 private:
  mutable Anchor* anchor_ = nullptr;
  bool gone_ = false;
};

struct RefBase {
  void* target = nullptr;
  Anchor* anchor = nullptr;
  uint32_t life = 0;

  bool alive() const { return anchor && anchor->life == life; }
};

[[noreturn]] void throwNone(const char* type);
template <class T>
class Found;

template <class T>
class Ref : public RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* to) {
    if (!to) return;
    if constexpr (std::is_base_of_v<Trackable, T>)
      anchor = static_cast<const Trackable*>(to)->anchor();  // some have a member of that name
    else if (auto* trackable = dynamic_cast<const Trackable*>(to))
      anchor = trackable->anchor();
    if (!anchor) return;
    target = const_cast<std::remove_const_t<T>*>(to);
    life = anchor->life;
  }
  Ref(T& to) : Ref(&to) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get())) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Found<U>& found) : Ref(static_cast<T*>(found)) {}

  T* get() const { return alive() ? static_cast<T*>(target) : nullptr; }
  explicit operator bool() const { return alive(); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!alive()) throwNone(__PRETTY_FUNCTION__);
    return *static_cast<T*>(target);
  }
  bool operator==(const Ref& other) const { return get() == other.get(); }
  bool operator==(const T* other) const { return get() == other; }
  bool operator==(std::nullptr_t) const { return !alive(); }
};
template <class T>
Ref(const Found<T>&) -> Ref<T>;

// A field of a component that its template must fill: where the part is missing, reading the template says so.
template <class T>
class Part : public Ref<T> {
 public:
  using Ref<T>::Ref;
};
