/*
 * Places a web page on the screen within margins and connects it with the scene. The first load()
 * starts the page's browser, and destroyed() ends it. Presses arrive through pointerDown(), while
 * frame() follows the finger from there and passes the page's news on as events. Positions are
 * turned from screen units into pixels of the page's picture by onPage(), and paint() goes the
 * other way.
 */
#include "engine/web/WebView.h"

#include "engine/draw/Brush.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/touch/Input.h"
#include "engine/web/WebPage.h"

#include <algorithm>

namespace engine {

WebView::WebView() {
    takesPointer = true;
}
WebView::~WebView() = default;

void WebView::destroyed() {
    page_.reset();
}

// On the device, from the upper left.
Rect WebView::area() const {
    // At least one pixel remains, whatever the margins: 600 on either side of a device 1000 wide
    // would give -200, and becomes 1.
    const Vec2 device = Screen::deviceSize();
    return {float(left_), float(top_), std::max(1.f, device.x - float(left_ + right_)),
        std::max(1.f, device.y - float(top_ + bottom_))};
}

static float pageScale() {
    return Canvas::scaleFor(Screen::deviceSize());
}

void WebView::load(const std::string& url) {
    if (!isAlive()) return;
    if (!page_) page_ = std::make_unique<WebPage>(int(area().w), int(area().h), pageScale());
    page_->load(url);
    touches_ = 0;
}

void WebView::setVisible(bool visible) {
    visible_ = visible;
    repaint();
}

void WebView::setMargins(int left, int top, int right, int bottom) {
    left_ = left, top_ = top, right_ = right, bottom_ = bottom;
    // Before the first load there is no page to tell; load() then starts it with the margins kept
    // here.
    if (page_) page_->resize(int(area().w), int(area().h), pageScale());
    repaint();
}

// From here the page gets every movement of the finger, until it is lifted.
void WebView::pointerDown(const PointerEvent& event) {
    if (!page_ || !visible_) return;
    touched_ = true;
    ++touches_;
    touch(Letter::About::Down, event.position);
}

void WebView::wheel(const PointerEvent& event, float notches) {
    if (!page_ || !visible_) return;
    const Vec2 at = onPage(event.position);
    page_->wheel(int(at.x), int(at.y), notches);
}

// In pixels of its picture, from the upper left.
Vec2 WebView::onPage(Vec2 screen) const {
    const Vec2 rate{Screen::deviceSize().x / Screen::size().x, Screen::deviceSize().y / Screen::size().y};
    const Rect on = area();
    // The screen counts y from below, the page from above. With a screen 1000 high, a device 2000
    // high and a top margin of 100, y = 900 becomes (1000 - 900) * 2 - 100 = 100.
    return {screen.x * rate.x - on.x, (Screen::size().y - screen.y) * rate.y - on.y};
}

void WebView::touch(Letter::About what, Vec2 screen) {
    const Vec2 at = onPage(screen);
    page_->touch(what, int(at.x), int(at.y));
}

void WebView::frame() {
    if (!page_) return;
    const Input::Pointer& pointer = Input::pointer();
    // In the frame of the press pointerDown() has already sent Down, so moves begin with the next
    // one.
    if (touched_ && !pointer.pressed)
        touch(pointer.isDown ? Letter::About::Move : Letter::About::Up, pointer.position);
    touched_ = touched_ && pointer.isDown;
    // The news is a copy of its own, so the loops below can go on reading it even if a listener
    // destroys the view and with it the page.
    const WebPage::News news = page_->news();
    if (news.isRedrawn) repaint();
    if (news.hasFailed) failed();
    for (const std::string& text : news.messages)
        if (isAlive()) message(text); // a listener may close it
    for (const std::string& url : news.links)
        if (isAlive()) link(url);
}

void WebView::paint(Brush& brush) {
    if (!page_ || !page_->picture() || !visible_) return;
    const Vec2 rate{Screen::size().x / Screen::deviceSize().x, Screen::size().y / Screen::deviceSize().y};
    const Rect on = area();
    brush.setTexture(page_->picture());
    brush.pixelRect({on.x * rate.x, on.y * rate.y, on.w * rate.x, on.h * rate.y}, {0, 0, 1, 1}, color);
}

} // namespace engine
