#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

namespace bench {

template <class Work>
double secondsOf(Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

inline double middle(std::vector<double>& all) {
    const auto place = all.begin() + static_cast<std::ptrdiff_t>(all.size() / 2);
    std::nth_element(all.begin(), place, all.end());
    return *place;
}

// Runs our work and its reference in turns, so that both meet the same state of the machine, and reports the
// time of ours divided by that of the reference. Both are medians, so the few runs that another program
// disturbed don't count. After each run `settle` finishes what it has left to do, unmeasured.
template <class Ours, class Reference>
void compare(
    benchmark::State& state, Ours ours, Reference reference, void (*settle)() = [] {}) {
    std::vector<double> own, other;
    for (auto _ : state) {
        own.push_back(secondsOf(ours));
        settle();
        other.push_back(secondsOf(reference));
        settle();
        state.SetIterationTime(own.back());
    }
    state.counters["times_reference"] = middle(own) / middle(other);
}

} // namespace bench
