/*
 * Turns JSON into object trees, keeps one original for each path, and makes the copies that enter
 * the world. A file's text goes through resolve, which lays it over the files it extends, then
 * through Builder, which creates the tree first and binds references once all of it stands. The
 * result stays in the map behind entries(), and instantiate copies from there: copy the tree,
 * point its references at the copies, attach it, and enter the world last. Scenes take the same
 * road, with their files read a few at a time and their children entered as roots.
 */
#include "engine/core/template.h"

#include "engine/core/assets.h"
#include "engine/core/json.h"
#include "engine/core/layers.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/core/time.h"
#include "engine/core/world.h"

// One for each path that was ever named, whether or not a file stands behind it. Template holds a
// bare pointer to it, so an Entry must neither move nor be removed.
struct Template::Entry {
  std::string path;
  Object* original = nullptr;  // never freed: copies and references may live to the very end
  // Set before the file is read, so a path that failed isn't read a second time.
  bool tried = false;
  int problems = 0;
  // The templates that this file names. They are registered but not read here; readMore follows
  // them one level at a time.
  std::vector<Template> uses;
};

// --- merging files -----------------------------------------------------------------------------------------------------------------------
namespace {
// Whose place a component takes: that of the class from which its own is derived.
std::string takenBy(const std::string& name, const Json& object) {
  // Names of components begin with a capital. A name that the object already has takes nobody's
  // place, as it is merged with its own entry.
  const ComponentType* type = std::isupper((unsigned char)name[0]) && !object.contains(name) ? componentType(name) : nullptr;
  // Climbs from class to base class and stops before Component itself. If B derives from A and the
  // object has "A", writing "B" returns "A".
  while (type && *type->base != typeid(Component)) {
    type = &componentType(*type->base);
    if (auto same = object.find(type->name); same != object.end() && same->is_object()) return type->name;
  }
  // Empty means that no place is taken, and change goes on to its ordinary cases.
  return {};
}
// Changes only what is written. Children match by name, lists are replaced whole, null takes a member away.
void change(Json& base, const Json& by, bool isObjectNode) {
  for (auto& [key, value] : by.items()) {
    if (isObjectNode && key == "children" && value.is_array() && base.contains(key) && base[key].is_array()) {
      for (const Json& child : value) {
        Json& list = base[key];
        // A child without a name matches nothing and is added. The search covers children added by
        // this same loop, so two new ones of one name are merged into one.
        auto same = std::find_if(list.begin(), list.end(),
                                 [&](const Json& c) { return child.contains("name") && c.contains("name") && c["name"] == child["name"]; });
        if (same == list.end())
          list.push_back(child);
        else
          change(*same, child, true);
      }
    } else if (value.is_null()) {
      // Comes before the test for a derived class, so null under the name of a derived class
      // leaves the entry of its base alone.
      base.erase(key);
    } else if (std::string before = isObjectNode ? takenBy(key, base) : ""; !before.empty()) {
      // The derived component starts from the fields written for its base, and its own go on top:
      // "A": {x: 1, y: 2} changed by "B": {y: 3} gives "B": {x: 1, y: 3}, and "A" is gone.
      Json fields = std::move(base[before]);
      base.erase(before);
      change(fields, value, false);
      base[key] = std::move(fields);
    } else if (value.is_object() && base.contains(key) && base[key].is_object()) {
      // Passes false, for inside a component "children" and capital letters have no special
      // meaning.
      change(base[key], value, false);
    } else {
      // Also reached when the two kinds differ, such as a list of components over a single one:
      // the new value then stands alone.
      base[key] = value;
    }
  }
}

// Works from the inside out: children are resolved first, then the extended file with all that it
// extends, and last the node's own members are laid over it. If A extends B and B extends C, then
// B changes C and A changes the result. Each path that was followed lands in bases, also those of
// children, so that buildObject can check them after a mistake.
Json resolve(Json node, const std::string& file, int depth, std::vector<std::string>& bases) {
  if (!node.is_object()) {
    logError(file + ": an object is written as { ... }");
    return Json::object();
  }
  if (node.contains("children") && node["children"].is_array())
    for (Json& child : node["children"]) child = resolve(std::move(child), file, depth, bases);
  if (!node.contains("extends")) return node;
  std::string path = node["extends"].is_string() ? node["extends"].get<std::string>() : "";
  // Taken out before the path is checked, so a name that isn't a string or has no file can't reach
  // Builder::build, which reads it as a string.
  node.erase("extends");
  std::string from = assetFile(path, {".json"});
  // The depth is what ends a circle. A node at depth 20 may still extend, so a chain of 21 files
  // is followed and the next is refused; the node then goes on with its own members alone.
  if (from.empty() || depth > 20) {
    std::string missing = ": extends \"" + path + "\", which doesn't exist";
    logError(file + (depth > 20 ? ": templates extend each other in a circle" : missing + closestAsset(path, Template::exists)));
    return node;
  }
  bases.push_back(path);
  Json base = resolve(readJsonFile(from), path + ".json", depth + 1, bases);
  change(base, node, true);
  base["extends"] = path;  // by now only a name, for messages
  return base;
}

// --- building the original ---------------------------------------------------------------------------------------------------------------
Object* findNamed(Object& below, std::string_view name) {  // nearest first
  // The case of the first letter is ignored, so a field called gun finds an object called "Gun".
  // The rest must match exactly.
  auto same = [&](const std::string& other) {
    return other.size() == name.size() && std::tolower(other[0]) == std::tolower(name[0]) && other.compare(1, other.npos, name, 1) == 0;
  };
  // Goes down level by level, which is what makes the nearest win. The search begins with the
  // children, so the object itself is not found.
  std::vector<Object*> row(below.children());
  while (!row.empty()) {
    std::vector<Object*> next;
    for (Object* o : row) {
      if (!o->name.empty() && same(o->name)) return o;
      next.insert(next.end(), o->children().begin(), o->children().end());
    }
    row = std::move(next);
  }
  return nullptr;
}
// Two rounds from the object up to the top: first the path as written, then the bare name at any
// depth. An exact path from a distant ancestor therefore wins over a loose match close by. It
// counts on finished parent links, which is why bind runs after build.
Object* findPath(Object& from, const std::string& path) {
  if (path == ".") return &from;
  for (Object* o = &from; o; o = o->parent())
    if (Object* found = o->findChild(path)) return found;
  for (Object* o = &from; o; o = o->parent())
    if (Object* found = findNamed(*o, path)) return found;
  return nullptr;
}

std::string closestBelow(const Object& top, const std::string& name) {  // a name, or a path
  std::vector<std::string> known;
  auto gather = [&](auto& self, const Object& o, const std::string& way) -> void {
    for (Object* child : o.children()) {
      known.push_back(way + child->name);
      // known.back() is still this child's own entry, as the argument is worked out before the
      // call adds more. For "Tank/Gun" the candidates are paths, for "Gun" plain names.
      self(self, *child, name.find('/') == name.npos ? "" : known.back() + "/");
    }
  };
  gather(gather, top, "");
  return closestName(name, known);
}

std::vector<Need>& needs() {
  // Inside the function because NEEDS registers while statics are being set up, when a plain
  // global of this file might not exist yet.
  static std::vector<Need> all;
  return all;
}

// Works in two passes. build creates objects and components and notes each reference with the
// address it must be written to; bind looks them up when the whole tree exists, so a reference may
// name an object written further down. Between the two nothing noted may be moved or deleted.
class Builder {
 public:
  explicit Builder(const std::string& file) : reader(file) {}

  Object* build(const Json& node, const std::string& defaultName) {
    auto* object = new Object(defaultName);
    // Read ahead of the other members, wherever it was written, so that messages about those carry
    // the right name.
    if (node.contains("name")) readOwn(*object, "name", node["name"]);
    reader.place.push_back(object->name);
    for (auto& [key, value] : node.items()) {
      if (key == "children")
        readChildren(*object, value);
      else if (std::isupper((unsigned char)key[0]))
        readComponents(*object, key, value);
      else if (key == "extends")
        object->madeFrom = Template::named(value.get<std::string>()).path().data();
      else if (key != "name")
        readOwn(*object, key, value);
    }
    // After all members, so the order in which components are written doesn't matter. The added
    // one gets an empty object, and thus no written fields.
    for (const Need& need : needs())
      if (need.unmet(*object)) {
        reader.problem(std::string(need.cls) + " needs a " + need.other + " beside it");
        readComponents(*object, need.other, Json::object());
      }
    reader.place.pop_back();
    return object;
  }

  void bind() {
    for (auto& [object, ref] : named) {
      // This keeps an explicit null apart from a field that was left out, which stands in unnamed
      // and is searched for.
      if (ref.path.empty()) continue;  // written as null: none on purpose
      Object* target = findPath(*object, ref.path);
      if (!target)
        complain(ref.where, "there is no object \"" + ref.path + "\" in this template" + closestBelow(*object, ref.path));
      else if (!ref.type->bind(ref.to, *target))
        complain(ref.where, "\"" + ref.path + "\" has no such component");
    }
    for (auto& [object, name, type, to, where] : unnamed) {
      // Looks only below the object, unlike findPath: a reference nobody wrote shouldn't pick up
      // something from elsewhere in the tree.
      Object* target = findNamed(*object, name);
      bool found = target && type->bind(to, *target);
      // A missing object or component is reported for parts alone; other references quietly stay
      // none.
      if (found || !type->isPart()) continue;
      complain(where, target ? "\"" + target->name + "\" has no such component"
                             : "there is no such object below it" + closestBelow(*object, name));
    }
  }

  // Public for buildObject, which takes the list of named templates out of it.
  Reader reader;

 private:
  static void complain(const std::string& where, const std::string& what) { logError(where + ": " + what); }
  void readChildren(Object& object, const Json& list) {
    if (!list.is_array()) return reader.problem("children are written as a list");
    for (const Json& child : list) build(child, "Object")->setParent(&object, false);
  }
  void readOwn(Object& object, const std::string& key, const Json& value) {
    reader.place.push_back(key);
    // The type of the argument chooses how the value is read: 0.0f reads a number, vec3(0) a
    // vector.
    auto as = [&]<class T>(T initial) {
      typeOf<T>().read(&initial, value, reader);
      return initial;
    };
    // Serves the suggestion in the last branch. It also holds the names that build handles itself,
    // and a new member must be added both here and to the branches below.
    static const std::vector<std::string> known = {"name",  "layer", "active", "keep",     "at",
                                                   "angle", "turn",  "scale",  "children", "extends"};
    if (key == "name")
      object.name = as(object.name);
    else if (key == "active")
      object.setActive(as(true));
    else if (key == "keep")
      object.keep = as(false);
    else if (key == "at")
      object.setLocalPosition(as(vec3(0)));
    else if (key == "angle")
      object.setLocalAngle(as(0.0f));
    else if (key == "turn")
      object.setLocalTurn(as(vec3(0)));
    else if (key == "scale")
      object.setScale(as(vec3(1)));
    else if (key == "layer") {
      std::string name = as(std::string());
      object.layer = layerNumber(name);
      if (object.layer < 0) {
        // The number is negative for an unknown name; layer 0 takes its place so that the object
        // still has a valid one.
        object.layer = 0;
        reader.problem("unknown layer \"" + name + "\"" + closestName(name, layerNames()));
      }
    } else {
      reader.problem("an object has no \"" + key + "\"" + closestName(key, known));
    }
    reader.place.pop_back();
  }
  void readComponents(Object& object, const std::string& key, const Json& value) {
    const ComponentType* type = componentType(key);
    if (!type || !type->create) return reader.problem("unknown component \"" + key + "\"" + closestName(key, componentNames()));
    reader.place.push_back(key);
    // A list puts several components of one class on the object, one for each element.
    if (value.is_array())
      for (const Json& each : value) readComponent(object, *type, each);
    else
      readComponent(object, *type, value);
    reader.place.pop_back();
  }
  void readComponent(Object& object, const ComponentType& type, const Json& value) {
    Component& c = object.add(type);
    type.prepare(c);
    // A copy, since "enabled" belongs to the component at large and is taken out before the
    // class's own fields are read.
    Json fields = value;
    if (fields.is_object() && fields.contains("enabled")) {
      // Only a literal true enables; a number or a string there disables.
      c.setEnabled(fields["enabled"] == true);
      fields.erase("enabled");
    }
    readFields(type.fields, type.name, &c, fields, reader);
    // Paths are relative to this object, so it is noted beside each. The exchange leaves the
    // reader's list empty for the next component.
    for (Reader::Pending& ref : std::exchange(reader.references, {})) named.emplace_back(&object, std::move(ref));
    for (const Field& field : type.fields)
      if (field.type().isRef() && !fields.contains(field.name))
        unnamed.push_back(
            {&object, field.name, &field.type(), field.place(&c), field.type().isPart() ? reader.where() + "." + field.name : ""});
  }

  struct Unnamed {
    Object* object;
    const char* name;
    const Type* type;
    // Points into the component itself, where bind writes the result.
    void* to;
    std::string where;
  };
  std::vector<std::pair<Object*, Reader::Pending>> named;
  std::vector<Unnamed> unnamed;  // found by the field's name
};

auto& entries() {
  // On the heap and never freed, so that originals and the paths behind madeFrom outlast the
  // destructors of statics. Each Entry has its own allocation and keeps its address while the map
  // grows, and std::less<> allows lookups by string_view.
  static auto* all = new std::map<std::string, std::unique_ptr<Template::Entry>, std::less<>>;
  return *all;
}

void load(Template::Entry& entry) {
  if (entry.tried) return;
  // Set first because building can lead back here: when A and B extend each other, loading A
  // checks B, which checks A again, and that call must return at once.
  entry.tried = true;
  std::string file = assetFile(entry.path, {".json"});
  // original stays null, and Template::original() throws when somebody asks for it.
  if (file.empty()) return;
  int before = errorCount();
  const Json& node = readJsonFile(file);
  if (!node.is_object()) {
    entry.problems = 1;
    return;
  }
  std::vector<std::string> uses;
  try {
    // The default name is the last part of the path: "Tanks/Heavy" gives "Heavy". Without a slash
    // rfind gives npos, npos + 1 wraps to 0, and the whole path is the name.
    entry.original = buildObject(node, entry.path + ".json", entry.path.substr(entry.path.rfind('/') + 1), &uses);
  } catch (const std::exception& e) {
    logError(entry.path + ".json: " + e.what());
  }
  // Replaces the name of the extended file that build left on the top object. The pointer holds
  // because the Entry is never removed.
  if (entry.original) entry.original->madeFrom = entry.path.c_str();
  // A difference of counts, so mistakes logged on the way by the files this one extends are in it
  // too.
  entry.problems = errorCount() - before;
  for (const std::string& path : uses) entry.uses.push_back(Template::named(path));
}
}  // namespace

// Returns a value merely so that NEEDS can call it as the initializer of a variable.
int registerNeed(Need need) { return needs().push_back(need), 0; }

Object* buildObject(Json node, const std::string& file, const std::string& name, std::vector<std::string>* uses) {
  int before = errorCount();
  std::vector<std::string> bases;
  Builder builder(file);
  Object* object = builder.build(resolve(std::move(node), file, 0, bases), name);
  builder.bind();
  if (errorCount() > before)  // the mistake may stand in a file that this one extends, and should be told with that one's name
    for (const std::string& base : bases) checkTemplate(base);
  if (uses) *uses = std::move(builder.reader.templates);
  return object;
}

// Reads nothing: a wrong path shows only when the original is asked for. Equal paths share one
// Entry, which is why comparing two Templates can compare pointers.
Template Template::named(std::string_view path) {
  auto found = entries().find(path);
  if (found == entries().end()) {
    found = entries().emplace(path, std::make_unique<Entry>()).first;
    found->second->path = path;
  }
  Template t;
  t.entry = found->second.get();
  return t;
}
bool Template::exists(std::string_view path) { return !assetFile(path, {".json"}).empty(); }
std::string_view Template::path() const { return entry ? std::string_view(entry->path) : ""; }
// The first call for a path may read files, unless load ran earlier, as it does for the files of a
// scene. A path that failed throws again on each call without another try.
Object& Template::original() const {
  if (!entry) throw std::logic_error("no template was set");
  load(*entry);
  if (!entry->original) throw std::runtime_error("there is no template \"" + entry->path + "\"");
  return *entry->original;
}
std::vector<Template> templatesIn(std::string_view folder) {
  std::vector<Template> found;
  // The search for a dot starts after the last slash, so one in a folder's name doesn't count.
  for (const std::string& path : assetsIn(folder, ".json"))
    if (path.find('.', path.rfind('/') + 1) == path.npos) found.push_back(Template::named(path));  // else it's a skeleton, an effect, clips
  return found;
}
int checkTemplate(std::string_view path) {
  // Makes sure that the entry exists, as the next line uses what it finds without a test.
  Template::named(path);
  Template::Entry& entry = *entries().find(path)->second;
  load(entry);
  return entry.problems;
}

// --- copying -----------------------------------------------------------------------------------------------------------------------------
namespace {
// Filled by Copier::copy, then used and emptied by copyTree; clear() keeps the vectors' memory.
// One copy at a time can use it, so nothing called while a tree is copied may start another.
struct Copying {  // reused, so that a shot costs no memory for it
  std::vector<const Object*> originals;
  std::vector<Component*> withRefs;
} copying;
}  // namespace

// Befriended by Object and Component for the fields that nobody else may write.
class Copier {
 public:
  static Object* copy(const Object& from, Object* parent) {
    auto* to = new Object(from.name);
    to->layer = from.layer;
    to->keep = from.keep;
    to->madeFrom = from.madeFrom;
    to->active_ = from.active_;
    to->position_ = from.position_;
    to->rotation_ = from.rotation_;
    to->scale_ = from.scale_;
    to->stale_ = true;
    to->parent_ = parent;
    // Marks the original with its twin. redirectReference reads this to tell objects inside the
    // copied tree from those outside, and copyTree takes the marks away.
    const_cast<Object&>(from).copy = to;
    copying.originals.push_back(&from);
    to->components_.reserve(from.components_.size());
    // The order must stay that of the original, for redirectReference finds a component's twin by
    // its index.
    for (Component* c : from.components_) to->components_.push_back(copy(*c, *to));
    to->children_.reserve(from.children_.size());
    for (Object* child : from.children_) to->children_.push_back(copy(*child, to));
    return to;
  }
  static void attach(Object& object, Object* parent) {
    object.parent_ = parent;
    if (parent) parent->children_.push_back(&object);
  }
  // No parent means a root of the world. Below a parent that isn't in the world, the copy must not
  // enter it alone.
  static bool lives(const Object* parent) { return !parent || parent->inWorld_; }

 private:
  static Component* copy(Component& from, Object& owner) {
    const ComponentType& type = *from.type;
    Component* to = type.create();
    to->object = &owner;
    to->type = &type;
    to->enabled_ = from.enabled_;
    type.prepare(from);
    char* target = reinterpret_cast<char*>(to);
    const char* source = reinterpret_cast<const char*>(&from);
    // Only the listed parts are taken over; all else keeps what create() gave it. Parts with a
    // type are copied by that type's function, the others as plain bytes.
    for (const ComponentType::Copy& part : type.copies) {
      if (part.type)
        part.type->copy(target + part.offset, source + part.offset);
      else
        std::memcpy(target + part.offset, source + part.offset, part.size);
    }
    // Its references still point into the original here. They can't be moved yet, as their targets
    // may not have been copied.
    if (!type.refs.empty()) copying.withRefs.push_back(to);
    return to;
  }
};

// Moves a copied reference from an original to its twin in the new tree. A target without a twin
// lies outside that tree, so the reference stays as it is and the result is false.
bool redirectReference(RefBase& ref) {
  if (!ref.alive()) return false;
  Trackable* to = ref.anchor->owner;
  if (typeid(*to) == typeid(Object)) {
    Object* copy = static_cast<Object*>(to)->copy;
    if (!copy) return false;
    ref.target = copy;
    ref.anchor = copy->anchor();
  } else {
    auto* old = dynamic_cast<Component*>(to);
    Object* copy = old ? old->object->copy : nullptr;
    if (!copy) return false;
    auto& list = old->object->components();
    Component* now = copy->components()[std::find(list.begin(), list.end(), old) - list.begin()];
    // The target may point at a base class inside the component, so its distance from the start is
    // kept: 16 bytes into the old one becomes 16 bytes into the new.
    ref.target = reinterpret_cast<char*>(now) + (static_cast<char*>(ref.target) - reinterpret_cast<char*>(old));
    ref.anchor = static_cast<Trackable*>(now)->anchor();
  }
  ref.life = ref.anchor->life;
  return true;
}

static Object& copyTree(const Object& original) {
  Object* copy = Copier::copy(original, nullptr);
  for (Component* c : copying.withRefs)
    for (auto& [offset, type] : c->type->refs) type->redirect(reinterpret_cast<char*>(c) + offset);
  // A mark left behind would make a later copy of some other tree redirect its references into
  // this one.
  for (const Object* o : copying.originals) const_cast<Object*>(o)->copy = nullptr;
  copying.originals.clear();
  copying.withRefs.clear();
  return *copy;
}

Object& instantiate(const Object& original, Object* parent) {
  Object& copy = copyTree(original);
  Copier::attach(copy, parent);
  if (Copier::lives(parent)) world().enter(copy);
  return copy;
}
Object& instantiate(const Object& original, vec2 position, float angle, Object* parent) {
  Object& copy = copyTree(original);
  Copier::attach(copy, parent);
  // After attach, because a place in the world depends on the parent, and before enter, so that
  // the object is already there when it enters.
  copy.setPosition(position);
  copy.setAngle(angle);
  if (Copier::lives(parent)) world().enter(copy);
  return copy;
}

// --- scenes ------------------------------------------------------------------------------------------------------------------------------
namespace {
// Weak, so it keeps no load alive. Each call of loadScene replaces it, and an older load notices
// that in readMore.
std::weak_ptr<SceneLoad> latest;

void openScene(SceneLoad& load) {
  const Object& original = load.scene.original();  // throws before anything is lost
  world().destroyRoots(false);
  if (load.between) load.between();
  Object& scene = copyTree(original);
  // Its children become the roots. All are created before any starts, and the first may look up the last.
  for (Object* child : std::vector<Object*>(scene.children())) {
    // Taken out one by one, over a copy of the list since this changes the original one. When the
    // scene's own object is deleted, they no longer hang on it.
    child->setParent(nullptr, false);
    load.roots.push_back(child);
  }
  delete &scene;
  world().enter(std::exchange(load.roots, {}));
  load.done = true;
}

void readMore(std::shared_ptr<SceneLoad> load) {
  constexpr int kFilesPerFrame = 4;
  if (latest.lock() != load) {  // somebody wants another one by now
    load->failed = true;
    return;
  }
  for (int i = 0; i < kFilesPerFrame && load->next < load->files.size(); ++i) {
    // The entry exists, as each Template in files came from Template::named.
    Template::Entry& entry = *entries().find(load->files[load->next++].path())->second;
    ::load(entry);
    // The list grows while it is read. Adding each template once also ends circles of files that
    // name each other.
    for (Template t : entry.uses)
      if (std::find(load->files.begin(), load->files.end(), t) == load->files.end()) load->files.push_back(t);
  }
  // Can fall when a file names many more. A scene that names seven files, which name none, reads
  // itself and three in the first call, 4 / 8 = 0.5, and the rest in the second.
  load->progress = float(load->next) / load->files.size();
  if (load->next == load->files.size() && load->allowed) {
    // Only left for the world to run, as roots can't be replaced in the middle of a frame. The
    // captured pointer keeps the load alive until then.
    world().swapScene = [load] {
      try {
        openScene(*load);
      } catch (const std::exception& e) {
        logError("the scene can't be opened: " + std::string(e.what()));
        load->failed = true;
      }
    };
    return;
  }
  // Goes on while files are left, and also when all are read but allowed is still false, so
  // setting it later is enough.
  runOnMain([load] { readMore(load); }, 1e-9);
}
}  // namespace

// Returns before anything is read, which leaves the caller time to set allowed and between.
std::shared_ptr<SceneLoad> loadScene(std::string_view path) {
  auto load = std::make_shared<SceneLoad>();
  load->scene = Template::named(path);
  load->files.push_back(load->scene);
  latest = load;
  runOnMain([load] { readMore(load); });
  return load;
}
