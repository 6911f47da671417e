// A mission in the list: its reward, and how far the player is.
#pragma once

#include "engine/draw/Sprite.h"
#include "shell/lists/IListNode.h"

struct CTMission;

class CMissonNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void pushNode();

    engine::SpritePtr InProgress, Complete; // its background
    REFLECT(CMissonNode, InProgress, Complete, pushNode)

private:
    void showProgress();

    std::shared_ptr<const CTMission> m_Data;
};
