#pragma once

#include <benchmark/benchmark.h>

#include <chrono>

namespace bench {

template <class Work>
double secondsOf(Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Runs our work and its reference in turns, so that both meet the same state of the machine, and reports how
// many times as long as the reference ours took.
template <class Ours, class Reference>
void compare(benchmark::State& state, Ours ours, Reference reference) {
    double own = 0, other = 0;
    for (auto _ : state) {
        const double seconds = secondsOf(ours);
        own += seconds;
        other += secondsOf(reference);
        state.SetIterationTime(seconds);
    }
    state.counters["times_reference"] = own / other;
}

} // namespace bench
