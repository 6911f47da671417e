/*
 * Runs a scratch card from the player's sheet in CSave, which is fetched anew whenever it is
 * needed. ShowScratch paints the whole card from it. A second tap on a cell asks the server, and
 * its answer leads through showPrize and announce to goOn, which renews the sheet, leaves, or
 * waits for the next tap. Between taps the card itself remembers only which cell is chosen.
 */
#include "gacha/scratch/CScratch.h"

#include "data/CData.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Button.h"
#include "gacha/scratch/CScratchItemListNode.h"
#include "gacha/scratch/CScratchManager.h"
#include "gacha/scratch/ChanceTime.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

using engine::Object;

namespace {

constexpr int CELLS = 10;
constexpr engine::Color PLAIN{1, 1, 1, 1}, CHOSEN{1, 1, 0, 1};

// Cells count from 0 but their objects from 1: cell 0 is "Items/1".
std::string cellPath(int cell) {
    return "Items/" + std::to_string(cell + 1);
}

} // namespace

// --- the card ---

std::shared_ptr<CSavePlayerScratch> CScratch::sheet() const {
    return CSave::I()->GetPlayerScratch(m_scratchId);
}

int CScratch::scratchesLeft() const {
    const auto sheet = this->sheet();
    return sheet ? sheet->scratchCount : 0;
}

// Gives null for a cell that is still closed, so callers can't show its prize early. The item's id
// is matched with seq in the table, and null also comes back when no row fits.
const CTScratchInfo* CScratch::prizeIn(int cell) const {
    const auto sheet = this->sheet();
    if (!sheet || size_t(cell) >= sheet->items.size() || !sheet->items[size_t(cell)].opened) return nullptr;
    const int seq = sheet->items[size_t(cell)].id;
    return firstOf(
        CData::I()->getScratchInfo(m_scratchId), [seq](const CTScratchInfo& row) { return row.seq == seq; });
}

// The jackpot ends a sheet even with cells still closed. A sheet without items counts as over too,
// since all_of is true for an empty list.
bool CScratch::CheckReset() const {
    const auto sheet = this->sheet();
    if (!sheet) return false;
    for (int cell = 0; cell < CELLS; ++cell)
        if (const CTScratchInfo* prize = prizeIn(cell); prize && prize->jackpot) return true;
    return std::ranges::all_of(sheet->items, &CScratchItem::opened);
}

void CScratch::ShowScratch(
    const std::string& scratchId, bool showResetPopup, std::optional<engine::Color> bgColor) {
    m_scratchId = scratchId;
    selected = -1;
    // Without prizes in the tables there is nothing to paint, so the card removes itself.
    if (CData::I()->getScratchInfo(scratchId).empty()) return object().destroyLater();

    const auto sheet = this->sheet();
    const int left = scratchesLeft();
    const bool isOver = CheckReset();
    parts::write(object(), "pageNum", sheet ? std::to_string(sheet->page) + "枚目" : "");
    parts::write(object(), "LeftNum", std::to_string(left));
    parts::setPicture(object(), "JackpotBanner", CResource::I()->getScratchBanner(scratchId));
    // left is above 0 only when there is a sheet, and it is tested first, so the sheet isn't
    // touched when there is none. The sheet must then hold an item for each of the ten cells.
    for (int cell = 0; cell < CELLS; ++cell)
        showCell(cell, left > 0 && !isOver && !sheet->items[size_t(cell)].opened);
    // In the scene "scratch" the way back appears only when no scratch is left. Over the list of
    // gachas it is there from the start.
    parts::show(object(), "footer/back", left < 1 || !CScratchManager::I());
    object().getBelow<ChanceTime>()->setSheet(scratchId);
    if (bgColor) object().get<engine::Image>()->color = *bgColor;
    if (showResetPopup && isOver) ShowResetPopup();
}

void CScratch::showCell(int cell, bool canScratch) {
    const CTScratchInfo* const prize = prizeIn(cell);
    Object& shown = *object().find(cellPath(cell));
    parts::show(shown, "item", prize);
    parts::show(shown, "closed", !prize);
    shown.find("button")->get<engine::Button>()->setInteractable(canScratch);
    // Also wipes the colour of a cell chosen before, matching the reset of selected in
    // ShowScratch.
    tint(cell, PLAIN);
    if (!prize) return;
    parts::setPicture(shown, "item", CResource::I()->getReceivedIcon(prize->itemId, prize->type));
    parts::write(shown, "item/text", "x" + std::to_string(prize->num));
}

void CScratch::tint(int cell, engine::Color color) {
    object().find(cellPath(cell) + "/closed")->get<engine::Image>()->color = color;
}

// --- a scratch ---

void CScratch::scratch(int id) {
    if (id != selected) return choose(id);
    // Cleared before the request goes out, so that another tap on the cell only chooses it again
    // and doesn't send a second scratch. The server counts cells from 1, hence id + 1.
    selected = -1;
    CNetwork::I()->PlayScratch(m_scratchId, id + 1, underLoading(then([this, id](int result) {
        if (!isAlive()) return;
        if (result == NET_OK) return showPrize(id);
        // Once the message is closed, the card is painted again from the sheet, which also renews
        // it if it is over.
        tellFailure(then([this](int) {
            if (isAlive()) ShowScratch(m_scratchId, true);
        }));
    })));
}

void CScratch::choose(int cell) {
    // -1 means that no cell is chosen, so there is none to turn back.
    if (selected >= 0) tint(selected, PLAIN);
    tint(cell, CHOSEN);
    selected = cell;
}

// Nothing can be touched until it has shone out.
void CScratch::showPrize(int cell) {
    const CTScratchInfo* const prize = prizeIn(cell);
    // Without a known prize there is nothing to present, and the card is just painted again.
    if (!prize) return ShowScratch(m_scratchId, true);

    CEffectManager& effects = *CEffectManager::I();
    effects.setOnTouch({});
    // The prize is copied into the callback, which runs when the effect has ended. The jackpot
    // plays variant 1, other prizes 0.
    const int effect = effects.shotEffect("effect/scratch_get", "scratch_get", {3.75f, 6.67f, 10}, {1, 1, 1},
        prize->jackpot ? 1 : 0, then([this, prize = *prize](int) {
            // Touch is given back before the check for the card: if the card has gone meanwhile,
            // the screen must not stay locked.
            CEffectManager::I()->setOffTouch();
            if (isAlive()) announce(prize);
        }),
        5);
    const auto icon = CResource::I()->getReceivedIcon(prize->itemId, prize->type);
    // Needs the number of the running effect, so it comes after shotEffect. The icon is laid over
    // the main picture.
    effects.setSwapImage(
        effect, {{0, engine::Texture::composed(1024, 1024,
                         {{CResource::I()->GetScratchMainTexture()},
                             {icon ? icon->texture : nullptr, 220, 430, {0, 0, 116, 116}}})}});
}

void CScratch::announce(const CTScratchInfo& prize) {
    // No popup yet: goOn asks for the reset after the prize dialog is closed, and otherwise the
    // two would come together.
    ShowScratch(m_scratchId, false);
    CSceneManager::I()->showItemReceiveDialog("アイテムゲット！", prizeText(prize, " x "),
        std::to_string(prize.num), prize.itemId, prize.type, then([this](int) { goOn(); }));
}

void CScratch::goOn() {
    if (!isAlive()) return;
    // A finished sheet is renewed even when no scratch is left. ResetSheet then closes the card
    // after its own message.
    if (CheckReset()) return ShowResetPopup();
    if (scratchesLeft() < 1) Back();
}

// --- a new sheet ---

void CScratch::ShowResetPopup() {
    CSceneManager::I()->showSingleDialog("カードリセット",
        "あたりを引いたため\r\nスクラッチカードをリセットします", then([this](int) { ResetSheet(); }));
}

void CScratch::ResetSheet() {
    selected = -1;
    CNetwork::I()->RenewScratch(m_scratchId, underLoading(then([this](int result) {
        if (!isAlive()) return;
        if (result != NET_OK)
            return tellFailure(then([this](int) {
                // The sheet is still over at this point, and Back tells the scene so.
                if (isAlive()) Back();
            }));
        ShowScratch(m_scratchId, true);
        CSceneManager::I()->showSingleDialog(
            "カードリセット", "スクラッチカードを更新しました。", then([this](int) {
                if (isAlive() && scratchesLeft() < 1) Back();
            }));
    })));
}

void CScratch::tellFailure(engine::Callback<void(int)> closed) {
    // The message shows this number whatever the server answered.
    constexpr int scratchFailed = -25;
    CSceneManager::I()->showSingleDialog(
        CMSG::T("NETWORK_ERROR_TITLE"), CMSG::T("NETWORK_ERROR_MESSAGE", scratchFailed), std::move(closed));
}

// --- its buttons ---

void CScratch::Back() {
    // A sheet that is still over could not be renewed: to open it again at once would try in vain.
    if (auto* scene = CScratchManager::I()) return scene->leave(m_gachaId, CheckReset());
    // Outside the scene the card slides away to the right and is destroyed only when that has
    // ended.
    Hide(RIGHT, then([this] { object().destroy(); }));
}

void CScratch::ShowDetail() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SCRATCH, true);
}

void CScratch::ShowRewardList() {
    COverlayManager& overlay = *COverlayManager::I();
    Object* const list =
        overlay.createListViewObject({{600, 730}, {0, 0}, {600, 730}, {0, 0}}, object().find("List"));
    // Headings and prizes use the same template; each row shows the part that it needs.
    overlay.SetListViewItems(list, rewardRow, rewardRows(CData::I()->getScratchInfo(m_scratchId)));
    CSceneManager::I()->ShowContentsDialog("報酬一覧", "", "", list, 750, {});
}
