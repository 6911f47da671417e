// The row of dots under a pager, one lit.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"

// Remembers which dot of a row is lit; InitializeNavigation has to build the row and set the count
// before slide can move within it.
class CDotNavigator : public engine::Component {
public:
    void InitializeNavigation(int current, int dotNum, bool isLoop);

    enum DOT_DIRECTION { LEFT, RIGHT };
    void slide(DOT_DIRECTION direction);

    engine::SpritePtr dotOn, dotOff;
    engine::Template Dot;
    REFLECT(CDotNavigator, dotOn, dotOff, Dot)

private:
    void light();

    int currentPos = 0, dotNum = 0;
    bool isLoop = true;
};
