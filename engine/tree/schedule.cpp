/*
 * Counts down delayed and repeating jobs and, in a pass, runs those whose time is up. The jobs
 * live in the state of the current Runtime. A handle carries only a number, so pause, resume and
 * cancel look the job up again and do nothing once it is gone. A finished or cancelled job just
 * gets the number 0; it is taken out after the loop, so that indexes stay valid while jobs cancel
 * each other.
 */
#include "engine/tree/schedule.h"
#include "engine/globals/time.h"
#include "engine/tree/runtime.h"
#include <deque>

namespace engine {

class Schedule {
 public:
  JobHandle add(const JobOptions& options, std::function<void()> work, Component* owner) {
    JobHandle handle;
    handle.id_ = ++lastId_;
    jobs_.push_back({handle.id_, options, options.seconds, std::move(work), owner, owner != nullptr, clock().frame});
    return handle;
  }
  void run() {
    for (std::size_t i = 0, n = jobs_.size(); i < n; i++) {  // new ones wait for the next pass
      Job& job = jobs_[i];
      if (!job.id) continue;
      // An empty owner alone would not tell a job made without one from a job whose owner has
      // died; `owned` does.
      if (job.owned && (!job.owner || (job.options.whileActive && !job.owner->node().active()))) {
        job.id = 0;
        continue;
      }
      float passed = job.options.realTime ? clock().unscaledDelta : clock().delta;
      if (job.options.paused || passed == 0 || job.since == clock().frame) continue;
      job.left -= passed;
      while (job.id && !job.options.paused && job.left <= 0) {
        if (job.options.period < 0) {
          job.id = 0;
          call(job);
          break;
        }
        // Late time is carried over: with 0.5 left, a period of 0.5 and 1.2 passed, `left` goes
        // -0.7, -0.2, 0.3, which makes two runs. The minimum lets the loop end for a period of 0.
        job.left += std::max(job.options.period, 0.001f);
        call(job);
      }
    }
    std::erase_if(jobs_, [](const Job& job) { return job.id == 0; });
  }
  JobOptions* find(std::uint64_t id) {
    for (auto& job : jobs_)
      if (id && job.id == id) return &job.options;
    return nullptr;
  }
  void cancel(std::uint64_t id) {
    for (auto& job : jobs_)
      if (job.id == id) job.id = 0;
  }

 private:
  struct Job {
    std::uint64_t id;
    JobOptions options;
    float left;
    std::function<void()> work;
    Ref<Component> owner;
    bool owned;
    std::uint64_t since;  // the frame in which it was made: it never runs in the same one
  };
  static void call(Job& job) {
    try {
      job.work();
    } catch (...) { reportFailure(job.owner ? job.owner->node().name : "a job"); }
  }
  std::deque<Job> jobs_;  // stay where they are while new ones come
  std::uint64_t lastId_ = 0;
};

static Schedule& jobs() { return Runtime::current().state<Schedule>(); }

JobHandle schedule(const JobOptions& options, std::function<void()> work, Component* owner) {
  return jobs().add(options, std::move(work), owner);
}
void JobHandle::pause() {
  if (auto* job = jobs().find(id_)) job->paused = true;
}
void JobHandle::resume() {
  if (auto* job = jobs().find(id_)) job->paused = false;
}
void JobHandle::cancel() {
  if (id_) jobs().cancel(id_);
}
bool JobHandle::isAlive() const { return jobs().find(id_) != nullptr; }
void runSchedule() { jobs().run(); }

}  // namespace engine
