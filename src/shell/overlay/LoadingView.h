// What covers the screen while something loads: a turning icon, "LOADING" with its dots, and a bar.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Gauge.h"
#include "toolkit/action/Action.h"

class LoadingView : public Vel::Action {
public:
    // In percent. The bar eases towards the last value given.
    void startProgress();
    void setProgress(float prob);
    // Lets the bar run to its end while the view fades out.
    void hide() { setProgress(100); }

    engine::Ref<engine::Gauge> loadingBar;
    engine::Ref<engine::Object> icon;
    engine::Ref<engine::Text> loadingText;

    void start() override;
    void frame() override;

    REFLECT(LoadingView, loadingBar, icon, loadingText)

private:
    float oldProgress = 0, progress = 0;
    int oldT = 0;  // the dots that are written
    int timer = 0; // in ticks
};
