// Shows web pages on the screen, above what lies below its object in the scene. A page sends texts to the
// game:
//
//     window.webkit.messageHandlers.game.postMessage("quest:100010")
//
// Only pages of the server that the game's address has led to are shown, and only they are heard. One pixel of
// a page is one design pixel. It shows when it has loaded.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Texture.h"
#include "engine/touch/PointerTarget.h"
#include "engine/web/WebPage.h"

namespace engine {

class WebView : public Drawable, public PressTarget, public DragTarget, public WheelTarget {
public:
    WebView();
    ~WebView() override;

    void load(const std::string& url);

    // Hidden until then.
    void setVisible(bool visible);

    // How far it keeps from the screen's edges, in pixels of the device.
    void setMargins(int left, int top, int right, int bottom);

    // A text that the page sends.
    Event<const std::string&> message;
    // The player has followed a link to another server. It is not opened here.
    Event<const std::string&> link;
    // A page could not be had; nothing is shown of it.
    Event<> failed;

    // How often the player has touched the page since it was asked for.
    int touches() const { return touches_; }

    void pointerDown(const PointerEvent& event) override;
    void wheel(const PointerEvent& event, float notches) override;
    void frame() override;
    void destroyed() override;
    void paint(Brush& brush) override;

    REFLECT(WebView, message, link, failed)

private:
    Rect area() const;
    Vec2 onPage(Vec2 screen) const;
    void touch(Letter::About what, Vec2 screen);

    int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;
    bool visible_ = false;
    bool touched_ = false;
    int touches_ = 0;
    std::unique_ptr<WebPage> page_;
};

} // namespace engine
