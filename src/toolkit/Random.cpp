/*
 * Feeds rand(), and through it mt_rand, mt_randF and prob, from one replaceable source, so a
 * seeded source makes all four repeat. weightedRand has a generator of its own.
 */
#include "toolkit/Random.h"

#include "toolkit/Clock.h"
#include "toolkit/Log.h"
#include "toolkit/Maths.h"

#include <numeric>
#include <random>

namespace Vel {

namespace {

C::RandomSource& source() {
    static C::RandomSource source = C::seededRandom(std::random_device()());
    return source;
}

} // namespace

float C::rand() {
    return source()();
}

C::RandomSource C::setRandomSource(RandomSource next) {
    if (!next) next = seededRandom(std::random_device()());
    return std::exchange(source(), std::move(next));
}

C::RandomSource C::seededRandom(unsigned seed) {
    constexpr unsigned LARGEST = (1u << 24) - 1; // every step of it is a float of its own
    return [generator = std::mt19937(seed)]() mutable {
        // A draw of 0 gives 0 and a draw of LARGEST gives exactly 1.
        return static_cast<float>(generator() & LARGEST) / static_cast<float>(LARGEST);
    };
}

int C::mt_rand(int a, int b) {
    if (b < a) {
        LOG_E("ERROR : b < a");
        return a;
    }
    // From 1 to 3, draws up to about 0.25 give 1, those up to about 0.75 give 2, the rest 3.
    return round(static_cast<float>(a) + static_cast<float>(b - a) * rand());
}

float C::mt_randF(float a, float b) {
    if (a > b) {
        LOG_E("ERROR : b < a");
        return a;
    }
    return (b - a) * rand() + a;
}

int C::weightedRand(std::span<const int> weight) {
    const int sum = std::accumulate(weight.begin(), weight.end(), 0);
    if (sum < 1) return -1;
    std::mt19937 generator(static_cast<unsigned>(UnixTime()));
    int drawn = std::uniform_int_distribution(1, sum)(generator);
    for (std::size_t i = 0; i < weight.size(); ++i) {
        // With weights 2, 0, 3, a draw of 3 becomes 1 after the first, passes the zero and lands
        // on index 2.
        if (weight[i] >= drawn) return static_cast<int>(i);
        drawn -= weight[i];
    }
    return -1;
}

bool C::prob(float p) {
    return p >= rand() * 100;
}

} // namespace Vel
