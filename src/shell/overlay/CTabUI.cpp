/*
 * Lays pages out side by side and moves them as one strip when a tab is chosen, while tabs move
 * between two heights. Starting puts page 0 in view, and each switch then sends tabs and pages
 * through their CCommonAction. The current index turns the chosen tab into a distance, so it
 * changes only after the pages are sent.
 */
#include "shell/overlay/CTabUI.h"

#include "shell/overlay/CCommonAction.h"

#include <algorithm>

using engine::Vec3;

namespace {

void slide(CCommonAction& panel, Vec3 to, CCommonAction::ACTION_DIRECTION direction) {
    panel.SetFrom(panel.object().position());
    panel.SetDestination(to);
    panel.Show(direction);
}

} // namespace

void CTabUI::start() {
    initializeTab();
}

void CTabUI::initializeTab() {
    current_ = 0;
    for (int i = 0; i < int(MenuList.size()); ++i) {
        const Vec3 page = MenuList[i]->position(), tab = TabList.at(i)->position();
        MenuList[i]->setPosition({float(i) * screenWidth, page.y, page.z});
        TabList[i]->setPosition({tab.x, i == 0 ? TabPositionOn : TabPositionOff, tab.z});
    }
    if (!MenuList.empty()) MenuList[0]->setActive(true);
}

void CTabUI::SwitchBookmark(int index) {
    if (index == current_ || index < 0 || index >= int(MenuList.size())) return;
    for (int i = 0; i < int(TabList.size()); ++i)
        if (auto* tab = TabList[i]->get<CCommonAction>())
            slide(*tab, {TabList[i]->position().x, i == index ? TabPositionOn : TabPositionOff},
                i == index ? CCommonAction::BOTTOM : CCommonAction::TOP);

    const auto canSlide = [](const auto& page) { return page->template get<CCommonAction>() != nullptr; };
    if (!std::ranges::all_of(MenuList, canSlide)) return;
    for (const auto& page : MenuList) {
        const Vec3 now = page->position();
        // With a width of 1334, going from page 0 to page 2 adds -2668 to each x, so page 2 moves
        // from 2668 to 0.
        slide(*page->get<CCommonAction>(), {now.x + float(current_ - index) * screenWidth, now.y},
            CCommonAction::RIGHT);
    }
    current_ = index;
}
