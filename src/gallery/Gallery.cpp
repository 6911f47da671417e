/*
 * Fills the page with sample text and rows at the start, then lets its widgets change the
 * greeting, the volume, the gauge and the dialog.
 */
#include "gallery/Gallery.h"

#include <algorithm>

void Gallery::start() {
    if (line)
        line->object().get<engine::Text>()->text =
            line->rubyUpdate("「この[灯:あか]りを、[灯守:とうもり]は[消:け]させない」");
    // Without a list no row is made, and a template that makes nothing ends the loop. Rows 3, 6, 9
    // and so on get the second text.
    for (int i = 1; i <= 30 && list; ++i) {
        engine::Object* made = row.make(list->content.get());
        if (!made) return;
        made->setName(std::to_string(i));
        made->find("title")->get<engine::Text>()->text = "第" + std::to_string(i) + "の灯台";
        made->find("detail")->get<engine::Text>()->text = i % 3 ? "灯りはともっている" : "影に食べられた";
    }
}

void Gallery::ShowVolume(int value) {
    if (volume) volume->text = "音量 " + std::to_string(value);
}

void Gallery::Greet(const std::string& name) {
    if (greeting) greeting->text = name.empty() ? "" : "ようこそ、" + name + "さん";
}

void Gallery::Fill(float share) {
    filled_ = std::clamp(filled_ + share, 0.f, 1.f);
    if (gauge) gauge->setRate(filled_);
}

void Gallery::Ask() {
    // While one dialog is held, another request makes none.
    if (!dialog_) dialog_ = question.make(canvas.get());
}

void Gallery::Answer(const std::string& answer) {
    if (dialog_) dialog_->destroyLater();
    if (greeting) greeting->text = answer;
}
