// Everything that is on show: the lists of all canvases and cameras, in their one sequence. They are gathered
// anew only when the tree has changed.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/DrawList.h"

namespace engine {

class Stage {
public:
    // Brings the lists up to date.
    static void update();

    // Draws this part of the picture anew, to where the card draws now. Cameras with a target fill that.
    static void draw(const SDL_Rect& part);

    // What one camera sees, into its target.
    static void render(Camera& camera);

    static std::vector<Drawable*> graphicsAt(Vec2 screenPoint);

    // Has everything painted anew: what the brush took from has moved.
    static void repaint();
};

} // namespace engine
