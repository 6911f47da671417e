// The frame around a list: its place and size, and its close button.
#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"

class CListViewUI : public engine::Component {
public:
    // Frames of the sizes that lists often have.
    enum SKIN_TYPE { QUEST, SKILL, FULL_NO_FRAME, NUM };
    // Leaves everything as it is for a kind that the template has no frame for, such as NUM.
    void SetListViewSkin(SKIN_TYPE skin);

    // Of the scroll view inside.
    void SetListViewSize(engine::Vec2 size);
    void SetListViewPosition(engine::Vec3 position);

    void SetCloseActive(bool active);
    void SetCloseButtonCallback(engine::Callback<void()> callback) {
        _closeButtonCallback = std::move(callback);
    }
    void CloseListView() { _closeButtonCallback(); }

    std::vector<engine::Vec3> SkinPosition;
    std::vector<engine::Vec2> SkinSize;
    REFLECT(CListViewUI, SkinPosition, SkinSize, CloseListView)

private:
    engine::Callback<void()> _closeButtonCallback;
};
