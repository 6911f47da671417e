// The picture book: all units that there are, and a page for each of them.
//
// The tables of skills and evolutions have to be loaded before it opens. The page lies over the whole screen;
// the list waits beside it until the player comes back.
#pragma once

#include "shell/lists/PickListPanel.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetPictureBookObject{"unit/book/book"};

class CPictureBookUI : public CCommonAction {
public:
    void start() override;

    engine::Ref<CCommonAction> list; // what slides aside
    engine::Ref<PickListPanel> units;
    engine::Template unitNode;
    REFLECT(CPictureBookUI, list, units, unitNode)

private:
    void showPage(const std::string& unitId);
};
