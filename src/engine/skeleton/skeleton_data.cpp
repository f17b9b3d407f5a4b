/*
 * Builds a rig from a skeleton's JSON. First the files that it extends are merged into one, then
 * the members are read in a fixed order, since later ones refer to earlier ones by name and are
 * stored by number. A problem is reported and reading goes on with a substitute. Picture names are
 * numbered as they turn up, and at the end each skin gets its own list of pictures under the same
 * numbers.
 */
#include "engine/skeleton/skeleton_data.h"

#include "engine/core/json.h"

template <class Named>
static int numberOf(const std::vector<Named>& list, std::string_view name) {
  for (size_t i = 0; i < list.size(); ++i)
    if (list[i].name == name) return int(i);
  return -1;
}
int Rig::bone(std::string_view name) const { return numberOf(bones, name); }
int Rig::slot(std::string_view name) const { return numberOf(slots, name); }
int Rig::skin(std::string_view name) const { return numberOf(skins, name); }

// --- reading -----------------------------------------------------------------------------------------------------------------------------
namespace {
namespace written {  // as they stand in files
struct Bone {
  std::string parent;
  vec2 at{0, 0}, scale{1, 1};
  float angle = 0;
};
struct Look {
  // Left out, the slot's own name is used; an empty text shows nothing.
  std::optional<std::string> picture;
  vec2 at{0, 0}, scale{1, 1}, pivot{0.5f, 0.5f};
  float angle = 0;
  Color color = {};
};
struct Slot : Look {
  std::string bone;
  bool glow = false;
};
}  // namespace written
RECORD(written::Bone, parent, at, angle, scale)
RECORD(written::Look, picture, at, angle, scale, pivot, color)
RECORD(written::Slot, bone, glow, picture, at, angle, scale, pivot, color)

template <class Named>
std::vector<std::string> namesOf(const std::vector<Named>& list) {
  std::vector<std::string> names;
  for (const Named& each : list) names.push_back(each.name);
  return names;
}

class RigReader : public AnimationParts {
 public:
  explicit RigReader(const std::string& file) : reader(file) { skeleton = true; }

  Rig read(const Json& from) {
    // "extends" isn't among them, since resolve() takes it out beforehand.
    static const std::vector<std::string> known{"unit", "pictures", "mix", "bones", "slots", "skins", "animations"};
    if (!from.is_object()) reader.problem("a skeleton is written as { ... }");
    for (auto& [key, value] : from.items())
      if (std::find(known.begin(), known.end(), key) == known.end())
        reader.problem("a skeleton has no \"" + key + "\"" + closestName(key, known));
    // In an order that lets each refer to those before, whatever the file's is.
    member(from, "unit", [&](const Json& v) { typeOf<float>().read(&rig.unit, v, reader); });
    // Lengths are divided by it from here on: with 64, a written 32 becomes 0.5.
    if (rig.unit <= 0) reader.problem("unit must be above 0"), rig.unit = 64;
    unit = rig.unit;
    member(from, "pictures", [&](const Json& v) { typeOf<std::vector<std::string>>().read(&folders, v, reader); });
    member(from, "mix", [&](const Json& v) { typeOf<float>().read(&mix, v, reader); });
    each(from, "bones", [&](const std::string& name, const Json& v) { readBone(name, v); });
    // Stands before the slots are read, because readSlot() puts each slot's look into skin 0.
    rig.skins.push_back({"default", {}, {}, {}});
    each(from, "slots", [&](const std::string& name, const Json& v) { readSlot(name, v); });
    each(from, "skins", [&](const std::string& name, const Json& v) { readSkin(name, v); });
    member(from, "animations", [&](const Json& v) { rig.animations = readAnimations(v, *this, reader); });
    // Only after the animations, which may number more pictures. Every skin gets an entry for
    // every name, in one order, so a number fits all skins.
    for (size_t skin = 0; skin < rig.skins.size(); ++skin)
      for (const std::string& picture : pictures) rig.skins[skin].pictures.push_back(Picture::named(pathOf(picture, skin)));
    return std::move(rig);
  }

 private:
  template <class Call>
  void member(const Json& from, const std::string& key, Call call) {
    if (!from.is_object() || !from.contains(key)) return;
    reader.place.push_back(key);
    call(from[key]);
    reader.place.pop_back();
  }
  template <class Call>
  void each(const Json& from, const std::string& key, Call call) {
    member(from, key, [&](const Json& list) {
      jsonEachMember(list, reader, [&](const std::string& name, const Json& value) {
        reader.place.push_back(name);
        call(name, value);
        reader.place.pop_back();
      });
    });
  }

  void readBone(const std::string& name, const Json& from) {
    written::Bone text;
    typeOf<written::Bone>().read(&text, from, reader);
    // Only bones read so far are found, so a parent's number is below its child's; placeBones()
    // relies on that. An unknown parent leaves the bone without one.
    int parent = text.parent.empty() ? -1 : rig.bone(text.parent);
    if (parent < 0 && !text.parent.empty())
      reader.problem("no bone \"" + text.parent + "\" stands above it" + closestName(text.parent, namesOf(rig.bones)));
    rig.bones.push_back({name, parent, text.at / rig.unit, text.scale, text.angle});
  }

  void readSlot(const std::string& name, const Json& from) {
    written::Slot text;
    if (from.is_string())
      text.bone = from.get<std::string>();
    else
      typeOf<written::Slot>().read(&text, from, reader);
    // A slot that names no bone hangs on the bone of its own name.
    const std::string& boneName = text.bone.empty() ? name : text.bone;
    int bone = rig.bone(boneName);
    if (bone < 0) reader.problem("there is no bone \"" + boneName + "\"" + closestName(boneName, namesOf(rig.bones)));
    if (!text.picture) text.picture = name;
    // Added even when the bone is unknown, then on number 0: slots, looks and texts must grow
    // together, as one index serves all three.
    rig.slots.push_back({name, std::max(bone, 0), text.glow});
    rig.skins[0].looks.push_back(look(text));
    // Only the look's part is kept, in the file's units, for skins to be written over it.
    texts.push_back(text);
  }

  // Written on top of how the slots are: a text is another picture, or with a # another colour.
  void readSkin(const std::string& name, const Json& from) {
    // picture() looks up names for this skin until it is set back. "default" changes skin 0 in
    // place; others start as a copy of its looks at that moment.
    skin = name == "default" ? 0 : rig.skins.size();
    if (skin) rig.skins.push_back({name, rig.skins[0].looks, {}, {}}), skinFolders.push_back("");
    jsonEachMember(from, reader, [&](const std::string& key, const Json& value) {
      reader.place.push_back(key);
      int slot = rig.slot(key);
      if (key == "pictures") {
        typeOf<std::string>().read(&skinFolders[skin], value, reader);
      } else if (slot < 0) {
        reader.problem("there is no slot \"" + key + "\"" + closestName(key, namesOf(rig.slots)));
      } else {
        // Starts from the slot's text, so a skin that gives only an angle keeps the picture, place
        // and colour.
        written::Look text = texts[slot];
        if (value.is_string() && value.get<std::string>().starts_with("#"))
          typeOf<Color>().read(&text.color, value, reader);
        else if (value.is_string())
          text.picture = value.get<std::string>();
        else
          typeOf<written::Look>().read(&text, value, reader);
        rig.skins[skin].looks[slot] = look(text);
        // Skins read after this one build on the changed default.
        if (!skin) texts[slot] = text;
      }
      reader.place.pop_back();
    });
    // The animations' pictures are looked up for the default skin.
    skin = 0;
  }

  SlotLook look(const written::Look& text) {
    return {picture(*text.picture, reader), text.at / rig.unit, text.scale, text.pivot, text.angle, text.color};
  }

  // A picture is looked for with the skin's own beginning, then with the skeleton's, then with those of the skeletons that it extends.
  std::string pathOf(const std::string& name, size_t skin) const {
    if (!skinFolders[skin].empty() && Picture::exists(skinFolders[skin] + name)) return skinFolders[skin] + name;
    for (const std::string& folder : folders)
      if (Picture::exists(folder + name)) return folder + name;
    // Last the bare name; an empty result means that it was found nowhere.
    return Picture::exists(name) ? name : "";
  }
  // Gives a name the same number each time it is used, so slots, skins and animations share one
  // list. -1 stands for no picture, whether the name is empty or not found.
  int picture(const std::string& name, Reader& reader) override {
    if (name.empty()) return -1;
    auto known = std::find(pictures.begin(), pictures.end(), name);
    if (known != pictures.end()) return int(known - pictures.begin());
    if (pathOf(name, skin).empty()) {
      reader.problem("there is no picture \"" + (folders.empty() ? "" : folders[0]) + name + "\"");
      return -1;
    }
    pictures.push_back(name);
    return int(pictures.size()) - 1;
  }

  int find(const std::string& part, Channel channel, Reader& reader) override {
    bool ofSlot = channel == Channel::picture || channel == Channel::color || channel == Channel::alpha;
    int number = ofSlot ? rig.slot(part) : rig.bone(part);
    // Parts count the bones first, as the pose does: with 5 bones, slot 2 is part 7.
    if (number >= 0) return ofSlot ? number + int(rig.bones.size()) : number;
    reader.problem("there is no " + std::string(ofSlot ? "slot" : "bone") + " \"" + part + "\"" +
                   closestName(part, ofSlot ? namesOf(rig.slots) : namesOf(rig.bones)));
    return -1;
  }

  Rig rig;
  Reader reader;
  size_t skin = 0;  // being read
  std::vector<written::Look> texts;
  std::vector<std::string> folders;  // what may stand before the pictures' names
  std::vector<std::string> skinFolders{""};
  std::vector<std::string> pictures;
};

Json resolve(Json json, const std::string& file, int depth) {
  if (!json.is_object()) return json;
  // A single folder becomes a list, so that lists can be joined below.
  if (json.contains("pictures") && json["pictures"].is_string()) json["pictures"] = Json::array({json["pictures"]});
  if (!json.contains("extends")) return json;
  std::string path = json["extends"].is_string() ? json["extends"].get<std::string>() : "";
  json.erase("extends");
  std::string from = assetFile(path, {Rig::kEnding});
  // Depth grows by one with each file; a circle of files ends here instead of recursing without
  // end.
  if (from.empty() || depth > 20) {
    logError(file + (depth > 20 ? ": skeletons extend each other in a circle" : ": extends \"" + path + "\", which doesn't exist"));
    return json;
  }
  Json base = resolve(readJsonFile(from), path + Rig::kEnding, depth + 1);
  if (!base.is_object()) return json;
  // Own folders come first, then the base's, so an own drawing is found before an inherited one:
  // "A/" extending "B/" looks in "A/", then "B/". This must precede changeMembers(), which gets
  // the joined list.
  if (json.contains("pictures") && base.contains("pictures"))
    for (const Json& folder : base["pictures"]) json["pictures"].push_back(folder);
  changeMembers(base, json);
  return base;
}
}  // namespace

Rig Rig::build(const Json& json, const std::string& file) {
  if (json.is_null()) return {};  // the parser told why
  return RigReader(file).read(resolve(json, file, 0));
}
