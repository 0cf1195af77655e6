#include "shell/title/look.h"

#include "core/i18n/i18n.h"
#include "core/settings.h"
#include "engine/base/utf8.h"
#include "engine/widgets.h"
#include "ui/kit.h"

namespace game::title::look {

std::string spaced(const std::string& text) {
    std::string translated = i18n::tr(text), out;
    if (i18n::isRTL()) return translated; // its letters hold on to each other
    for (size_t at = 0; at < translated.size();) {
        size_t next = engine::utf8::next(translated, at);
        out += (out.empty() ? "" : "\u2009") + translated.substr(at, next - at);
        at = next;
    }
    return out;
}

void visit(Group& view, const std::string& setting) {
    if (!engine::device::openLink(settings::get(setting))) ui::kit::toast(view, "NOT AVAILABLE YET");
}

} // namespace game::title::look
