// The dialog that fills stamina, or the arena's challenge rights, at once: a row for gems, and one for each
// item that the player holds for it. A row asks first, with the value before and after. Where gems or items
// are short, it offers the way to their shop.
#pragma once

#include "engine/Component.h"

#include <optional>
#include <string>

struct CTItem;

class CStaminaRecover : public engine::Component {
public:
    // Each instance opens once.
    void ShowStaminaRecoverDialog() { open(STAMINA); }
    void ShowArenaStaminaRecoverDialog() { open(ARENA_STAMINA); }

    // The points that an item restores; none when it restores nothing.
    static std::optional<int> pointsOf(const CTItem& item, int maximum);

    engine::Ref<engine::Object> ItemNode; // the first child, which the rows are copies of
    REFLECT(CStaminaRecover, ItemNode)

private:
    struct Kind; // what the two pages differ in
    static const Kind STAMINA, ARENA_STAMINA;

    void open(const Kind& kind);
    void setGem(const Kind& kind);
    void setItems(const Kind& kind);
    engine::Object& addRow(const std::string& name, const std::string& effect, int held);
    void adjustSize();

    void ShowRecoverDialog(const Kind& kind, const std::string& itemId, int useNum);
    void recover(const Kind& kind, const std::string& itemId, int useNum, int question);
    void offerShop(const std::string& title, const std::string& message, const char* shopId);
    void close(int question);

    int dialogId = -1;
};
