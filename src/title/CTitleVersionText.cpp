/*
 * Joins the applicationVersion setting to a fixed prefix when the component starts.
 */
#include "title/CTitleVersionText.h"

#include "engine/file/Settings.h"
#include "engine/text/Lettering.h"

void CTitleVersionText::start() {
    object().get<engine::Lettering>()->text = "version " + engine::Settings::text("applicationVersion");
}
