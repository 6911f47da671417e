// A frame of 2,000 running tweens, against setting the same places by hand.

#include "Compare.h"
#include "engine/World.h"
#include "engine/draw/Allocations.h"
#include "toolkit/action/Action.h"
#include "toolkit/action/Tweens.h"

namespace {

// No allocation at all.
void tweens(benchmark::State& state) {
    using engine::Object;
    auto& runner = Object::create("runner").add<Vel::Action>();
    engine::World::frame(0);
    std::vector<Object*> objects;
    for (int i = 0; i < 2000; ++i) {
        objects.push_back(&Object::create("object"));
        // At 0.016 a frame this takes 62.5 million frames, so that no tween ends while it is
        // measured.
        runner.runAction(Vel::MoveTo::create(objects.back(), {100, 100}, 1e6f, Vel::Ease::QUAD_OUT));
    }
    // What the tweens do in their first frame happens here, before any allocation is counted.
    engine::World::frame(0);

    std::size_t made = 0;
    float time = 0;
    const auto ours = [&] {
        const std::size_t before = allocations;
        engine::World::frame(0.016f);
        made += allocations - before;
    };
    const auto byHand = [&] {
        // Keeps a clock of its own that advances by the same step, so that both sides ease over
        // the same times.
        time += 0.016f;
        for (Object* object : objects)
            object->setPosition(
                engine::Vec3{100, 100} * Vel::ActionEase::EaseFunc(Vel::Ease::QUAD_OUT, time, 1e6f));
    };
    bench::compare(state, ours, byHand);
    // The sum over all runs, not the number per frame.
    state.counters["allocations"] = static_cast<double>(made);
    engine::World::clear();
}
BENCHMARK(tweens)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
