/*
 * Runs a unit's bar from its old experience to the new total, level by level, and then removes its
 * own object. setData stores the values and start builds one sequence of actions from them, so
 * they have to be there first. LevelGauge does the drawing, with level borders from CData.
 */
#include "battle/view/result/CBattleExpGauge.h"

#include "battle/view/result/LevelGauge.h"
#include "data/CData.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

void CBattleExpGauge::setData(
    int nowExp, int addExp, std::string characterId, engine::Callback<void()> done) {
    m_NowExp = nowExp;
    m_AddExp = addExp;
    m_CharacterId = std::move(characterId);
    m_Callback = std::move(done);
}

void CBattleExpGauge::start() {
    showAnimation();
}

// At one speed through all levels, so that the whole gain takes 0.6 s.
void CBattleExpGauge::showAnimation() {
    const CData& data = *CData::I();
    const CTCharacter* const unit = data.getCharacterData(m_CharacterId);
    const LevelGauge gauge(expBar.get(), expRemain.get(), 0);
    const auto span = [&](int level) {
        return LevelSpan{data.getNeedExpNextLevelFull(level - 1, m_CharacterId),
            data.getNeedExpNextLevelFull(level, m_CharacterId)};
    };
    // Each stretch gets its share of 0.6 s: with 200 gained, a stretch of 50 takes 0.15 s. Without
    // a gain the division is avoided.
    const auto seconds = [this](
                             int exp) { return m_AddExp > 0 ? float(exp) / float(m_AddExp) * 0.6f : 0.6f; };
    const int sum = m_NowExp + m_AddExp, newLevel = data.getLevel(sum, unit);
    int level = data.getLevel(m_NowExp, unit), exp = m_NowExp;
    gauge.set(span(level), exp);

    auto course = Vel::Sequence::create({Vel::Wait::create(0.3f)});
    for (; level < newLevel; ++level) {
        const LevelSpan full = span(level);
        course->addAction(gauge.run(full, exp, full.end, seconds(full.end - exp)));
        // The bar's next run is given only the rate to reach, so the bar has to be emptied before
        // it. The gauge is captured by value because this runs after showAnimation has returned.
        course->addAction(Vel::Callback::create(this, [this, gauge] {
            if (engine::Object* mark = engine::copy(*levelUp, levelUp->parent())) mark->setActive(true);
            gauge.setBar(0);
        }));
        exp = full.end;
    }
    course->addAction(gauge.run(span(newLevel), exp, sum, seconds(sum - exp)));
    course->addAction(Vel::Wait::create(0.3f));
    course->addAction(Vel::Callback::create(this, [this] {
        m_Callback();
        object().destroy();
    }));
    runAction(course);
}
