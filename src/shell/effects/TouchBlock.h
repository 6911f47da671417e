// While one of these lives, the player can touch nothing: a screen builds itself, or is on its way in.
//
//     panel.Show(CCommonAction::RIGHT, then([block = std::make_shared<TouchBlock>()] { block->end(); }));
#pragma once

class TouchBlock {
public:
    TouchBlock();
    TouchBlock(const TouchBlock&) = delete;
    TouchBlock& operator=(const TouchBlock&) = delete;
    ~TouchBlock() { end(); }
    void end();

private:
    bool isOver_ = false;
};
