// Draws sprites over each other into a new texture: a face over its body, a figure before its background.
// A texture is handed in when it is asked for, and so can be shown at once; its turn comes some frames later,
// since no frame composes more than one. Until then its isDecoding() is true, as for any other picture:
//
//     while (cover->isDecoding()) co_await engine::nextFrame();
#pragma once

#include "engine/Component.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"

#include <array>
#include <deque>

class COffScreenBuffer : public engine::Component {
public:
    enum OFFSCREEN { NONE, SIZE1024x1024, SIZE1024x2048, NUM };

    struct OffScreenSprite {
        engine::SpritePtr sprite; // none: nothing
        int left = 0, top = 0;    // its upper left corner, from that of the whole
    };
    struct OffScreenCroutine {
        std::vector<OffScreenSprite> sprites; // the last one on top; no more than there are renderers
        OFFSCREEN offscreen = SIZE1024x1024;
        engine::TexturePtr texture; // gets the pixels
    };
    void addOffsetCroutine(OffScreenCroutine job);

    // --- what a job is made of ---

    void SetOffscreenSize(OFFSCREEN screen);
    void SpriteToOffScreen(int index, const engine::SpritePtr& sprite, int left, int top);
    void TextureToOffScreen(int index, engine::TexturePtr texture, int left, int top);

    // Inactive but for the moment in which it draws, and the sprites below it too.
    engine::Ref<engine::Camera> OffScreenCamera;
    std::vector<engine::Ref<engine::SpriteRenderer>> OffScreenSprites;

    void frame() override;

    REFLECT(COffScreenBuffer, OffScreenCamera, OffScreenSprites)

private:
    void compose(const OffScreenCroutine& job);

    std::array<engine::TexturePtr, NUM> offScreenTexture; // each made at its first use
    OFFSCREEN nowScreenTexture = NONE;
    std::deque<OffScreenCroutine> m_OffsetCroutine;
};
