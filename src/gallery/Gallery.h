// Brings the sample sheet of all widgets to life: resources/scenes/gallery.json.
#pragma once

#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Gauge.h"
#include "engine/ui/ScrollView.h"
#include "toolkit/text/ruby_text.h"

// The scene sets the references and templates by their names in REFLECT; the methods listed there
// can be reached the same way.
class Gallery : public engine::Component {
public:
    engine::Ref<engine::Text> greeting, volume;
    engine::Ref<engine::Gauge> gauge;
    engine::Ref<engine::ScrollView> list;
    engine::Ref<ruby_text> line;
    engine::Ref<engine::Object> canvas;
    // A row goes into the list's content and needs the children "title" and "detail", each with a
    // Text. The question goes into the canvas.
    engine::Template row, question;

    void start() override;
    void ShowVolume(int value);
    void Greet(const std::string& name);
    // Adds to the gauge.
    void Fill(float share);
    void Ask();
    void Answer(const std::string& answer);

    REFLECT(Gallery, greeting, volume, gauge, list, line, canvas, row, question, ShowVolume, Greet, Fill, Ask,
        Answer)

private:
    // Starts half full. Fill() keeps it within 0 and 1: 0.5 and a share of 0.7 give 1.
    float filled_ = 0.5f;
    engine::Ref<engine::Object> dialog_;
};
