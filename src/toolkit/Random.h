#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <span>
#include <utility>

// All chance in the game. Main thread only.
namespace Vel::C {

// From 0 to 1, both included.
float rand();

// Takes the draws of rand() from here on; none brings back the machine's. Returns the old one. Tests and
// replays set it.
using RandomSource = std::function<float()>;
RandomSource setRandomSource(RandomSource source);

// Draws that repeat themselves for the same seed.
RandomSource seededRandom(unsigned seed);

// From a to b, both included; the two ends come half as often as the others.
int mt_rand(int a, int b);
float mt_randF(float a, float b);

// One of a list that isn't empty, each as likely as the others.
template <class List>
auto& drawOne(List& from) {
    const std::size_t count = std::size(from);
    return from[std::min(static_cast<std::size_t>(rand() * static_cast<float>(count)), count - 1)];
}

// An index, drawn by weight; -1 when there is no weight at all. Draws by the clock, apart from rand().
int weightedRand(std::span<const int> weight);

// True with a chance of p percent.
bool prob(float p);

template <class List>
List& ShuffleList(List& target) {
    const int last = static_cast<int>(std::size(target)) - 1;
    for (int i = 0; i <= last; ++i) std::swap(target[i], target[mt_rand(i, last)]);
    return target;
}
template <class Array>
Array& ShuffleArray(Array& target) {
    return ShuffleList(target);
}

} // namespace Vel::C
