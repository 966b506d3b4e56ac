/*
 * Reads figure files and works out poses and bounds from them. FigureReader goes from bones to
 * switches, animations and skins, because each step turns names into places in the lists made
 * before it. load() keeps the result in the FigureLibrary, so the pointers that figures hold stay
 * valid while the library lives. pose() applies an animation's curves to a skin's bones, parents
 * first, and returns one shared pose that the next call overwrites. bounds() goes through several
 * such poses once and stores what they cover with the skin.
 */
#include "engine/figures/figure_data.h"
#include "engine/figures/figure_file.h"
#include "engine/tree/runtime.h"
#include <algorithm>
#include <filesystem>
#include <unordered_map>

namespace engine {

// ---- The file as it is written.
namespace figure_file {

using Curves = OrderedMap<std::string, Curve>;  // by "bone.x"; one without anything takes an inherited one away
struct Part {
  // Left, top, width and height. A width of 0 means that the part has no such picture.
  std::array<float, 4> ink{}, paint{};
};
struct Skin {
  // When set, everything comes from the skin of that name; the other fields here are not read.
  std::string same_as;
  OrderedMap<std::string, Part> parts;
  std::vector<Bone> bones;
  OrderedMap<std::string, Curves> channels;
};
struct Animation {
  float length = 0;
  std::vector<TrackEvent> events;
  // "biped/run" stands for the animation "run" in rigs/biped.json. The channels below are laid
  // over it.
  std::string base;
  Curves channels;
};
struct Figure {
  std::string facing;
  float scale = 1, shadow = 0;
  std::vector<Bone> bones;
  // In the order of painting: later ones cover earlier ones.
  std::vector<Slot> slots;
  OrderedMap<std::string, Skin> skins;
  OrderedMap<std::string, Animation> animations;
};
using Rig = OrderedMap<std::string, Curves>;

std::string read(const std::string& path) {
  std::string text;
  if (!readFile(dataPath("art/figures/" + path), text)) fail("there is no figure file " + path);
  return text;
}

}  // namespace figure_file

namespace {

struct FigureLibrary {
  std::unordered_map<std::string, std::shared_ptr<const FigureData>, TextHash, std::equal_to<>> loaded;
  std::unordered_map<std::string, figure_file::Rig> rigs;
  // One for all figures, which saves making new lists at each drawing. Use it before the next call
  // of pose().
  FigurePose pose;
  const figure_file::Rig& rig(const std::string& name) {
    // Each rig is read at its first use. References to it survive later insertions, as an
    // unordered_map does not move its elements.
    auto [it, isNew] = rigs.try_emplace(name);
    if (isNew) fromJson(figure_file::read("rigs/" + name + ".json"), it->second);
    return it->second;
  }
};
FigureLibrary& figureLibrary() { return Runtime::current().state<FigureLibrary>(); }

// pose() has a fixed array of this size, so the reader must refuse figures with more.
constexpr std::size_t mostBones = 64;

template <class List> int placeOf(const List& list, std::string_view name) {
  for (std::size_t i = 0; i < list.size(); i++)
    if (list[i].name == name) return int(i);
  return -1;
}

class FigureReader {
 public:
  FigureReader(std::string_view id) : made_(std::make_shared<FigureData>()) {
    fromJson(figure_file::read(std::string(id) + "/figure.json"), file_);
    made_->id = id;
    made_->scale = file_.scale;
    made_->shadow = file_.shadow;
    made_->facesLeft = file_.facing == "left";
    for (auto& bone : file_.bones) {
      // Sought only among the bones already read. A parent therefore always has the lower place,
      // and pose() can go through the list once.
      int parent = bone.parent.empty() ? -1 : placeOf(bones_, bone.parent);
      if (parent < 0 && !bone.parent.empty())
        fail("figure " + made_->id + ": bone " + bone.name + " comes before its parent");
      bones_.push_back({bone.name, parent, bone.x, bone.y, bone.rotation, bone.scale});
    }
    if (bones_.size() > mostBones) fail("figure " + made_->id + " has too many bones");
    for (auto& slot : file_.slots) {
      // "mouth=2" belongs to the switch "mouth". Several slots may name the same one, but it is
      // listed once.
      auto name = slot.switched.substr(0, slot.switched.find('='));
      if (!name.empty() && switchAt(name) < 0) made_->switches.push_back(name);
    }
    // Animations come before skins, which begin with their channels and may change some of them.
    for (auto& [name, animation] : file_.animations) addAnimation(name, animation);
    for (auto& [name, skin] : file_.skins) addSkin(name, skin);
    if (made_->skins.empty()) fail("figure " + made_->id + " has no skin");
  }
  std::shared_ptr<const FigureData> made() { return made_; }

 private:
  int switchAt(std::string_view name) const {
    auto& all = made_->switches;
    auto it = std::find(all.begin(), all.end(), name);
    return it == all.end() ? -1 : int(it - all.begin());
  }

  void addAnimation(const std::string& name, const figure_file::Animation& from) {
    FigureAnimation animation{name, from.length, from.events};
    // An event beyond the end would not be reached, so it moves to the end. The stable sort keeps
    // the written order of those at the same time.
    for (auto& event : animation.events) event.time = std::clamp(event.time, 0.f, from.length);
    std::stable_sort(animation.events.begin(), animation.events.end(), [](auto& a, auto& b) { return a.time < b.time; });
    made_->animations.push_back(std::move(animation));

    // Kept by name as well as looked up, since a skin can replace single curves later. animations,
    // channels_ and curves_ must grow together: one place stands for the same animation in each.
    figure_file::Curves curves;
    if (std::size_t slash = from.base.find('/'); slash != from.base.npos) {
      auto* base = figureLibrary().rig(from.base.substr(0, slash)).find(from.base.substr(slash + 1));
      if (!base) fail("figure " + made_->id + ": there is no animation " + from.base);
      curves = *base;
    }
    // An empty curve also replaces the inherited one, and lookedUp() then skips it: that is how a
    // channel is taken away.
    for (auto& [channel, curve] : from.channels) curves[channel] = curve;
    channels_.push_back(lookedUp(curves));
    curves_.push_back(std::move(curves));
  }

  // Names become places; what the figure lacks is left out.
  std::shared_ptr<const std::vector<FigureChannel>> lookedUp(const figure_file::Curves& curves) const {
    using Kind = FigureChannel::Kind;
    static constexpr std::pair<std::string_view, Kind> kinds[] = {
        {"x", Kind::X},       {"y", Kind::Y},     {"r", Kind::Turn},  {"sx", Kind::ScaleX},
        {"sy", Kind::ScaleY}, {"a", Kind::Alpha}, {"v", Kind::Switch}};
    auto channels = std::make_shared<std::vector<FigureChannel>>();
    for (auto& [name, curve] : curves) {
      // The last dot counts: "arm.left.x" is the channel "x" of "arm.left". Without a dot the
      // channel is empty and fits no kind, so the curve is left out.
      std::size_t dot = std::min(name.rfind('.'), name.size());
      std::string_view owner(name.data(), dot), last = std::string_view(name).substr(std::min(dot + 1, name.size()));
      auto* kind = std::find_if(std::begin(kinds), std::end(kinds), [&](auto& k) { return k.first == last; });
      if (!curve || kind == std::end(kinds)) continue;
      int target = kind->second == Kind::Switch ? switchAt(owner) : placeOf(bones_, owner);
      // A pose has a single alpha for the whole figure, so only that of the first bone is taken.
      if (target >= 0 && (kind->second != Kind::Alpha || target == 0)) channels->push_back({kind->second, target, curve});
    }
    return channels;
  }

  void addSkin(const std::string& name, const figure_file::Skin& named) {
    const figure_file::Skin* from = &named;
    std::string file = name;
    // Follows the names to a skin with content of its own. The limit of ten steps ends a circle of
    // skins that name each other.
    for (int steps = 0; !from->same_as.empty(); steps++) {
      // The pictures, too, are those of the skin found last, which is why the atlas gets this name
      // and not the skin's own.
      file = from->same_as;
      from = file_.skins.find(file);
      if (!from || steps > 9) fail("figure " + made_->id + ": skin " + name + " is the same as none");
    }
    // Begins with the figure's bones and channels. The channel lists are shared with the other
    // skins, so changes below put a new list in place of one and never alter it.
    FigureSkin skin{name, "figures/" + made_->id + "/" + file, bones_, {}, channels_};
    for (auto& bone : from->bones)
      if (int at = placeOf(bones_, bone.name); at >= 0) {
        // A skin may move, turn and scale a bone, but the parent stays, so the order of the bones
        // still holds.
        auto& own = skin.bones[std::size_t(at)];
        own.x = bone.x, own.y = bone.y, own.rotation = bone.rotation, own.scale = bone.scale;
      }
    for (auto& slot : file_.slots) {
      auto* boxes = from->parts.find(slot.part);
      // A skin need not have each part; what it lacks is not painted.
      if (!boxes) continue;
      auto rect = [](const std::array<float, 4>& b) { return Rect{b[0], b[1], b[2], b[3]}; };
      FigurePart part{slot.part,        placeOf(bones_, slot.bone), -1, 0, slot.under,
                      rect(boxes->ink), rect(boxes->paint),         {}, {}};
      if (part.bone < 0) fail("figure " + made_->id + ": part " + slot.part + " has no bone");
      // "mouth=2" gives the place of "mouth" among the switches and the value 2. Without "=" the
      // part keeps -1, no switch.
      if (std::size_t is = slot.switched.find('='); is != slot.switched.npos) {
        part.switchAt = switchAt(std::string_view(slot.switched).substr(0, is));
        if (!readNumber(std::string_view(slot.switched).substr(is + 1), part.switchValue))
          fail("figure " + made_->id + ": " + slot.switched);
      }
      skin.parts.push_back(std::move(part));
    }
    for (auto& [animation, own] : from->channels) {
      int at = made_->animation(animation);
      if (at < 0) continue;
      // A copy with this skin's curves laid over it, looked up anew; the other skins keep the
      // original.
      auto curves = curves_[std::size_t(at)];
      for (auto& [channel, curve] : own) curves[channel] = curve;
      skin.channels[std::size_t(at)] = lookedUp(curves);
    }
    // One for each animation and a last one for the figure at rest.
    skin.bounds.resize(made_->animations.size() + 1);
    made_->skins.push_back(std::move(skin));
  }

  figure_file::Figure file_;
  std::shared_ptr<FigureData> made_;
  std::vector<FigureBone> bones_;
  std::vector<figure_file::Curves> curves_;                                  // of each animation, by name
  std::vector<std::shared_ptr<const std::vector<FigureChannel>>> channels_;  // the same, looked up
};

}  // namespace

const FigureData* FigureData::load(std::string_view id) {
  auto& library = figureLibrary();
  if (auto it = library.loaded.find(id); it != library.loaded.end()) return it->second.get();
  std::shared_ptr<const FigureData> made;
  contained("figure " + std::string(id), [&] { made = FigureReader(id).made(); });
  // The null of a failure is stored as well, so the file is not tried again at each call.
  return (library.loaded[std::string(id)] = made).get();  // also a failure: it is told once
}
std::vector<std::string> FigureData::ids() {
  std::vector<std::string> all;
  for (auto& folder : std::filesystem::directory_iterator(dataPath("art/figures")))
    if (auto id = folder.path().filename().string(); exists(id)) all.push_back(id);
  std::ranges::sort(all);
  return all;
}
// Only looks for the file; load() may still return null when it cannot be read.
bool FigureData::exists(std::string_view id) {
  return !id.empty() && std::filesystem::exists(dataPath("art/figures/" + std::string(id) + "/figure.json"));
}

int FigureData::animation(std::string_view name) const { return placeOf(animations, name); }
int FigureData::skin(std::string_view name) const { return placeOf(skins, name); }

const FigurePose& FigureData::pose(const FigureSkin& skin, int playing, float time) const {
  struct Change {
    float x = 0, y = 0, turn = 0, scaleX = 1, scaleY = 1;
  };
  // Begins with what changes nothing: no move, no turn, a scale of 1. Bones without a channel stay
  // as the skin has them.
  Change changes[mostBones];
  FigurePose& pose = figureLibrary().pose;
  std::size_t bones = skin.bones.size();
  pose.bones.resize(bones);
  // The shared pose still holds the values of the last figure, so switches and alpha are set back
  // here.
  pose.switches.assign(switches.size(), 0);
  pose.alpha = 1;
  if (playing >= 0) {
    float length = animations[std::size_t(playing)].length;
    for (auto& channel : *skin.channels[std::size_t(playing)]) {
      float value = channel.curve.at(time, length);
      // The target of a switch is no bone and could lie beyond them; 0 only keeps the index valid,
      // as that case does not use `change`.
      Change& change = changes[channel.kind == FigureChannel::Switch ? 0 : channel.target];
      switch (channel.kind) {
        case FigureChannel::X: change.x = value; break;
        case FigureChannel::Y: change.y = value; break;
        case FigureChannel::Turn: change.turn = value; break;
        case FigureChannel::ScaleX: change.scaleX = value; break;
        case FigureChannel::ScaleY: change.scaleY = value; break;
        case FigureChannel::Alpha: pose.alpha = std::clamp(value, 0.f, 1.f); break;
        // The fraction is cut off, so a curve that rises from 1 to 2 switches only when it reaches
        // 2.
        case FigureChannel::Switch: pose.switches[std::size_t(channel.target)] = int(value); break;
      }
    }
  }
  // The shadow follows the first bone sideways by 80 percent: a move of 10 shifts it by 8.
  pose.shadowX = 0.8f * changes[0].x;
  // Art that faces left is mirrored here, above the bones without a parent, so that all figures
  // face the same way.
  Mat top = Mat::scale(facesLeft ? -scale : scale, scale);
  for (std::size_t i = 0; i < bones; i++) {
    const FigureBone& bone = skin.bones[i];
    const Change& change = changes[i];
    const Mat& parent = bone.parent < 0 ? top : pose.bones[std::size_t(bone.parent)];
    // Turns add up and scales multiply. Through the parent's matrix both also reach the bones
    // further down.
    float turn = bone.rotation + change.turn, x = bone.scale * change.scaleX, y = bone.scale * change.scaleY;
    Mat own = turn == 0 ? Mat{} : Mat::rotate(turn);
    // The bone is scaled along its own axes before it is turned. Its own scale does not change its
    // distance from the parent; the parent's does.
    pose.bones[i] = parent * Mat{own.a * x, own.b * x, own.c * y, own.d * y, bone.x + change.x, bone.y + change.y};
  }
  return pose;
}

const Rect& FigureData::bounds(const FigureSkin& skin, int playing) const {
  // At rest it is the last place, the one beyond the animations.
  auto& known = skin.bounds[playing < 0 ? animations.size() : std::size_t(playing)];
  if (known) return *known;
  float wide = shadow * scale;
  // Begins with the shadow's ellipse: 50 gives 50 to each side and 12 up and down.
  float left = -wide, top = -0.24f * wide, right = wide, bottom = 0.24f * wide;
  float length = playing < 0 ? 0 : animations[std::size_t(playing)].length;
  constexpr int samples = 12;
  // 13 moments including both ends: an animation of 1.2 seconds is looked at each 0.1 seconds. At
  // rest one is enough.
  for (int i = 0; i <= (playing < 0 ? 0 : samples); i++) {
    const FigurePose& now = pose(skin, playing, length * float(i) / samples);
    for (auto& part : skin.parts) {
      if (!now.shows(part)) continue;
      for (auto& box : {part.ink, part.paint}) {
        if (box.w <= 0) continue;
        Rect r = now.bones[std::size_t(part.bone)].bounds(box);
        if (r.w <= 0 || r.h <= 0) continue;  // hidden by its scale
        left = std::min(left, r.x), top = std::min(top, r.y);
        right = std::max(right, r.x + r.w), bottom = std::max(bottom, r.y + r.h);
      }
    }
  }
  known = Rect{left, top, right - left, bottom - top};
  return *known;
}

}  // namespace engine
