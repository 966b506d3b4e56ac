#include "engine/tree/runtime.h"
#include <algorithm>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

Runtime::Runtime(RuntimeOptions wanted) : Run(std::move(wanted)) {
#ifdef __GLIBC__  // memory that was given back costs a frame when it is needed again
  mallopt(M_TRIM_THRESHOLD, 16 << 20);
  mallopt(M_MMAP_THRESHOLD, 4 << 20);
#endif
  scene_ = std::make_unique<Node>("Scene");
  lasting_ = std::make_unique<Node>("Lasting");
  scene_->awake_ = lasting_->awake_ = true;
}

// Who is told may add others, or components of its own.
void Runtime::tellAll(const std::function<void(Component&)>& tell) {
  std::vector<Ref<Component>> all;
  for (Node* root : {scene_.get(), lasting_.get()})
    root->eachInChildren<Component>([&](Component& c) { all.push_back(Ref<Component>::lasting(&c)); });
  for (auto& c : all)
    if (c) contained(c->node().name, [&] { tell(*c); });
}

Runtime::~Runtime() {
  tellAll([](Component& c) { c.appQuit(); });
  for (auto* root : {scene_.get(), lasting_.get()}) {
    root->sleep();
    root->release();
  }
  scene_.reset();
  lasting_.reset();
  end();
}

void Runtime::keepThroughScenes(Node& node) { kept_.push_back(Ref<Node>::lasting(&node)); }

void Runtime::runFirstFrames() {
  while (!starting_.empty()) {  // first frames may bring new objects: theirs come in this frame, too
    std::vector<Component*> now;
    now.swap(starting_);
    std::erase(now, nullptr);
    std::sort(now.begin(), now.end(), [](Component* a, Component* b) {
      int pa = a->startPriority(), pb = b->startPriority();
      return pa != pb ? pa < pb : a->serial_ < b->serial_;
    });
    std::vector<Ref<Component>> safe;
    for (auto* c : now) safe.push_back(Ref<Component>::lasting(c));
    for (auto& c : safe) {
      if (!c || c->started_) continue;
      if (!c->running_) continue;  // switched off by an earlier one: it starts when it is back
      c->started_ = true;
      try {
        c->firstFrame();
      } catch (...) { reportFailure(c->node().name); }
    }
  }
}

void Runtime::runHook(Component::Hook hook, void (Component::*call)()) {
  auto& list = hooked_[hook];
  std::size_t kept = 0;
  for (std::size_t i = 0; i < list.size(); i++)
    if (list[i]) {
      list[kept] = list[i];
      list[kept]->places_[hook] = std::int32_t(kept);
      ++kept;
    }
  list.resize(kept);
  for (std::size_t i = 0; i < kept; i++) {  // what is switched on meanwhile comes in the next frame
    Component* c = list[i];
    if (!c || !c->started_) continue;
    try {
      (c->*call)();
    } catch (...) { reportFailure(c->node().name); }
    if (list[i] == c && c->unused_[hook]) {
      list[i] = nullptr;
      c->places_[hook] = -1;
    }
  }
}

void Runtime::buryTheDead() {
  for (std::size_t i = 0; i < dying_.size(); i++) {
    Node* node = dying_[i];
    if (!node) continue;  // gone with its parent
    node->sleep();
    node->release();
    if (!node->parent_) continue;
    auto& siblings = node->parent_->children_;
    siblings.erase(std::find_if(siblings.begin(), siblings.end(), [node](auto& c) { return c.get() == node; }));
  }
  dying_.clear();
}

}  // namespace engine
