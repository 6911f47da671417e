/*
 * Builds the dialog with the results of skipped battles. showSkipResult makes the frame and stacks
 * a block for each run below the line with the Od, while addRun fills a block and addIcon sets its
 * rewards into a grid. Heights are worked out from the inside: the icons decide the block, and the
 * blocks decide where the next one stands and how tall the frame is. So a block must be filled
 * before the next is placed, and the frame is sized last.
 */
#include "quest/SkipResult.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/TableTexts.h"
#include "net/CResource.h"
#include "shell/dialogs/CArenaRewardPopup.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Parts.h"

#include <algorithm>

using engine::Object;

namespace {

constexpr int COLUMNS = 5;
constexpr float STEP = 110; // from one icon to the next
constexpr float GAP = 10;   // between two blocks

// When a campaign and an event both raise the count, the campaign counts. Only a campaign colours it.
std::string countText(const CTReward& reward, const Vel::DataStore& got) {
    // A campaign of 100 percent or less doesn't count as a raise, and the event's percentage is
    // used instead.
    if (const int percent = got.Int("campaign"); percent > 100)
        return campaigned(std::to_string(raisedCount(reward.num, percent)));
    return std::to_string(raisedCount(reward.num, got.Int("event")));
}

void addIcon(Object& grid, const engine::Template& icon, const CTReward& reward, const std::string& count) {
    // Counted before the icon is made, as making it adds a child to the grid. With 7 icons there,
    // the next goes to column 2 of row 1, at x 230 and y -110.
    const int place = grid.childCount();
    Object& made = *icon.make(&grid, {10 + float(place % COLUMNS) * STEP, -float(place / COLUMNS) * STEP});
    parts::setPicture(made, "item", CResource::I()->getRewardSprite(&reward));
    parts::write(made, "num", count);
}

// Its height follows its rewards.
Object& addRun(Object& results, int run, const RunRewards& rewards, int experience) {
    Object& block = *engine::Template("quest/skip_run").make(&results);
    parts::write(block, "title/text", "BATTLE " + std::to_string(run + 1));
    parts::write(block, "EXP", "獲得経験値：" + std::to_string(experience));
    Object& grid = *block.find("rewards");
    const engine::Template icon("quest/skip_reward");
    // An empty entry or a reward that the tables don't know is left out. It leaves no gap, because
    // places are counted from the icons made.
    for (const Vel::DataRef& got : rewards)
        if (const CTReward* reward = got ? CData::I()->getRewardData(got->String("id")) : nullptr)
            addIcon(grid, icon, *reward, countText(*reward, *got));
    // Rounds up: 5 icons take one row, 6 take two and 11 take three. The grid is at least two
    // rows, or 220, high, so a run with few rewards or none keeps the same height.
    const int rows = (grid.childCount() + COLUMNS - 1) / COLUMNS;
    const float height = std::max(2 * STEP, float(rows) * STEP);
    grid.setSize({grid.size().x, height});
    block.setSize({block.size().x, height + 100});
    return block;
}

} // namespace

void showSkipResult(
    const Vel::DataStore& reply, const std::vector<RunRewards>& rewards, const std::vector<int>& exp) {
    Object* const results =
        COverlayManager::I()->showTemplateInMain(engine::Template("quest/skip_result"), {}, false, true);
    if (!results) return;
    parts::write(*results, "Od", "獲得オド：" + std::to_string(reply.Int("od")));
    float y = -GAP - results->find("Od")->size().y;
    // The rewards decide how many blocks there are; a run without an entry in exp shows 0.
    for (size_t run = 0; run < rewards.size(); ++run) {
        Object& block = addRun(*results, int(run), rewards[run], run < exp.size() ? exp[run] : 0);
        block.setPosition({0, y});
        y -= block.size().y + GAP;
    }
    // By now -y is the height of all that was stacked, gaps included.
    results->setSize({results->size().x, -y + 50});
    CSceneManager::I()->showScalableSingleDialog("スキップチケット結果", "", "", results, 0, {});

    if (const auto steps = reply.List<Vel::Value>("eventStepReward"))
        CArenaRewardPopup::announce(engine::Template("dialogs/reward_popup"), "イベント達成報酬", *steps);
}
