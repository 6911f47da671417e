/*
 * Turns points into a share of a level and shows it as a bar and a number, at once with set or
 * over time with the actions from run.
 */
#include "battle/view/result/LevelGauge.h"

#include "toolkit/Format.h"
#include "toolkit/Maths.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

float LevelSpan::rate(int points) const {
    // From 100 to 300, 150 points give 0.25. A span whose end is not above its beginning gives 0,
    // which also avoids dividing by 0.
    return end > begin ? Vel::C::clamp(float(points - begin) / float(end - begin), 0, 1) : 0;
}

int LevelSpan::toGo(int points) const {
    return std::max(end - points, 0);
}

void LevelGauge::set(LevelSpan level, int points, const std::string& format) const {
    setBar(level.rate(points));
    if (toGo_) toGo_->get<engine::Lettering>()->text = Vel::formatNumber(level.toGo(points), format);
}

void LevelGauge::setBar(float rate) const {
    if (!bar_) return;
    // At a rate of 0.25 a full width of 188 gives 47; the height is kept.
    if (fullWidth_ > 0)
        bar_->setSize({rate * fullWidth_, bar_->size().y});
    else
        bar_->setScale({rate, 1, 1});
}

Vel::NodeRef LevelGauge::run(
    LevelSpan level, int from, int to, float seconds, Vel::Ease ease, const std::string& format) const {
    return Vel::Spawn::create({
        Vel::NumberTo::create(toGo_, level.toGo(from), level.toGo(to), seconds, format),
        runBar(level.rate(to), seconds, ease),
    });
}

Vel::NodeRef LevelGauge::runBar(float rate, float seconds, Vel::Ease ease) const {
    if (!bar_) return {};
    if (fullWidth_ > 0) return Vel::SizeTo::create(bar_, {rate * fullWidth_, bar_->size().y}, seconds, ease);
    return Vel::ScaleTo::create(bar_, {rate, 1, 1}, seconds, ease);
}
