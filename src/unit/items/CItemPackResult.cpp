/*
 * Lays out the contents of a pack as a grid of icons with amounts, and puts that panel into a
 * dialog with a single button. The scene manager's method makes the panel, has it filled, and
 * passes the close callback on.
 */
#include "unit/items/CItemPackResult.h"

#include "data/CData.h"
#include "data/Item.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

namespace {

constexpr int COLUMNS = 5;
constexpr float CELL = 120, PANEL_WIDTH = 590;

} // namespace

void CItemPackResult::SetResult(const std::string& itemPackId, int packs) {
    const auto& things = CData::I()->GetItemPackItems(itemPackId);
    if (things.empty()) return;
    // Rounds up: 5 things make one row, 6 make two.
    const int rows = (int(things.size()) - 1) / COLUMNS + 1;
    object().setSize({PANEL_WIDTH, float(rows) * CELL});
    int place = 0;
    for (const CTItemPack* const thing : things) {
        // Counts x from the middle of the panel and y downwards from 0. The eighth thing (place 7)
        // is in column 2 of row 1, at 240 - 295 = -55 and -120.
        const engine::Object& cell = *icon.make(&object(),
            {float(place % COLUMNS) * CELL - PANEL_WIDTH / 2, -float(place / COLUMNS) * CELL}, true);
        parts::setPicture(cell, "icon", CResource::I()->getReceivedIcon(thing->param, thing->type));
        parts::write(cell, "num", "x" + std::to_string(thing->num * packs));
        ++place;
    }
}

void CSceneManager::ShowItemPackReceiveResult(
    const Text& itemPackId, const Text&, Hidden closeCallback, int packs) {
    engine::Object* const panel = GetItemPackResult();
    if (!panel) return;
    panel->get<CItemPackResult>()->SetResult(itemPackId, packs);
    showScalableSingleDialog(CMSG::T("ITEM_PACK_RECEIVE_TITLE"), CMSG::T("ITEM_PACK_RECEIVE_MESSAGE"), "",
        panel, 0, {engine::nobody, [closeCallback](int) { closeCallback(); }});
}
