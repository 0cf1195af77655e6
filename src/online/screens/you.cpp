// The You tab: how others see the player, and the page where that is chosen.
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/card.h"
#include "online/pictures.h"
#include "online/screens/rizidi.h"
#include "online/store.h"
#include "ui/icons.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::online {

using namespace game::ui;
namespace font = theme::font;

// Draws the You tab from sub_, which names the open page; a value that matches none of the three
// gives the profile. Controls on these pages share one pattern: they change profile_ or sub_, then
// call render() so the page is drawn again from the new state. Changes to the status and look also
// go to the store, whose reply is used for error messages and, for the status, the confirmation.
void Rizidi::drawYou() {
    if (sub_ == "customize") return drawCustomize();
    if (sub_ == "cloud") return drawCloud();
    if (sub_ == "admin") return drawAdmin();
    drawProfile();
}

// Lays out the page from top to bottom, each part taking the y that the one before it returned.
// The final value is the full height of the list's content.
void Rizidi::drawProfile() {
    list(frame(layer_, "You"), [this](Group& content, double width) {
        double y = drawFace(content, width);
        // Makes a row that opens another page. The page string must be one that drawYou() tests
        // for, or the tap would lead back to the profile. It is kept as a bare pointer, which
        // works because the callers pass literals that live as long as the program.
        auto way = [this](const char* title, const char* about, const char* icon, Color tint, const char* page) {
            return page::GroupRow{
                .title = title, .subtitle = about, .icon = icons::get(icon), .tint = tint, .onTap = [this, page] {
                    sub_ = page;
                    // The cloud slots and the panel are emptied before the new page is drawn, so
                    // it does not start with what an earlier visit left there.
                    cloud_.slots.reset();
                    panel_ = {};
                    render();
                }};
        };
        std::vector<page::GroupRow> ways{
            way("Customize Rizidi", "Theme, name colour, bubbles, banner, status", "edit", accent(), "customize"),
            way("Cloud Saves", "Back up and restore your save file", "cloud", theme::color::blue, "cloud")};
        if (admin::amI())
            ways.push_back(way("Admin Panel", "Reports, bans, mutes, announcement, players", "gavel",
                               theme::color::gold, "admin"));
        y = page::group(content, y, width, ways, 16).bottom;
        y = drawCard(content, y, width);
        // net::user can be null, in which case the nickname row shows a dash.
        const std::string nick = net::user ? net::user->name : "";
        std::vector<page::GroupRow> facts{
            {.title = "Nickname", .value = nick.empty() ? "-" : nick},
            {.title = "Friend code", .value = profile_.code.empty() ? "-" : profile_.code}};
        // The stage name gets a row only when it tells the reader something the nickname does not.
        if (!stageName_.empty() && stageName_ != nick)
            facts.push_back({.title = "Stage name", .value = stageName_});
        y = page::group(content, y, width, facts, 16).bottom;
        y = page::group(content, y, width,
                        {{.title = "Resend the email confirmation",
                          .chevron = false,
                          .titleColor = accent(),
                          .onTap =
                              [this] {
                                  net::verifyEmail(here([this](const net::Error& error) {
                                      // The cast to void drops whatever failed() returns, so both
                                      // ways out of the lambda have the same return type.
                                      if (!error.empty()) return void(failed(error));
                                      toast("Sent. Open the link in the mail, then sign out and sign in again.");
                                  }));
                              }},
                         {.title = "Sign Out", .destructive = true, .onTap = [this] { signOut(); }}},
                        12)
                .bottom;
        // The label's measured height is added to y because the text may wrap on a narrow screen.
        // A count of 1 takes the singular, while 0 gives "0 blocked players".
        return y + kit::label(content,
                              std::to_string(blocked_.size()) +
                                  (blocked_.size() == 1 ? " blocked player" : " blocked players") +
                                  ". Unblock someone from their name in the Lobby or a chat.",
                              16, y, {.size = 13, .color = look::DIM, .width = width - 32})
                       ->height();
    });
}

// Draws the banner, picture, name and status, and returns the y below them. The picture is centred
// at 62 with a radius of 48, so it spans 14 to 110 and hangs 18 below the banner's edge at 92. The
// layout is the same when there is no banner.
double Rizidi::drawFace(Group& content, double width) {
    constexpr double SIZE = 96, BAND = 92;
    double middle = width / 2, y = 62;
    if (auto banner = look::banner(profile_.style.banner))
        kit::rect(content, 0, 0, width, BAND, look::PANEL, 24)->fill = *banner;
    // The fallback feeds both the avatar and the large name, so neither is given an empty text.
    const std::string shown = profile_.shown().empty() ? "Player" : profile_.shown();
    Ref<Circle> face =
        look::avatar(content, middle, y, SIZE, {shown, profile_.color, profile_.uid, profile_.avatarV});
    face->stroke = engine::Stroke{.paint = engine::WHITE, .width = 3};
    // The offset of 36 and 34 puts the badge about 49.5 from the picture's centre, on its rim of
    // radius 48.
    Ref<Circle> badge = content.add<Circle>(15);
    badge->x = middle + 36;
    badge->y = y + 34;
    badge->fill = accent();
    icons::draw(content, "edit", middle + 36, y + 34, 15, look::INK);
    // Slightly larger than the picture to the right and below, where the badge reaches 51 and 49
    // from the centre; the area extends to 56 and 52, so a tap on the badge counts too.
    kit::tapArea(content, middle - SIZE / 2, y - SIZE / 2, SIZE + 8, SIZE + 4, [this] { pictureSheet(); })->name =
        "picture";
    y += SIZE / 2 + 28;
    look::words(content, shown, middle, y,
                {.font = font::black,
                 .size = 25,
                 .color = look::nameColor(profile_.style),
                 .centred = true,
                 .fit = width - 16});
    y += 26;
    bool admin = admin::amI();
    // The second line is needed when the account name differs from the one shown, or when there is
    // an admin badge to place. If neither holds, y does not move and the status closes up.
    if (profile_.name != shown || admin) {
        Ref<Label> nick = look::words(content, profile_.name == shown ? "" : profile_.name, middle, y,
                                      {.size = 15, .color = look::DIM, .centred = true});
        // Beside a nick the badge sits 32 past the text's right half: a nick 80 wide puts it at
        // middle + 72. With an empty label there is nothing to stand beside, so the badge is
        // centred.
        if (admin) look::adminBadge(content, middle + (nick->text->empty() ? 0 : nick->width() / 2 + 32), y);
        y += 24;
    }
    if (!profile_.status.empty()) {
        Ref<Label> status = look::words(content, "“" + profile_.status + "”", middle, y - 8,
                                        {.size = 15, .width = width - 32, .align = Align::CENTER, .anchorX = 0.5});
        // A status that wraps to more lines pushes the rest of the page down by its real height.
        y += status->height() + 6;
    }
    return y + 4;
}

// Draws the career card from the database, so each redraw shows the current figures. The upper 114
// hold the text, and the remaining 50 are the net worth switch, whose centre is therefore at 139.
double Rizidi::drawCard(Group& content, double y, double width) {
    constexpr double HEIGHT = 164, LEFT = 16;
    CareerCard card = card::build(db(), who());
    kit::rect(content, 0, y, width, HEIGHT, theme::color::surface, page::ROW_RADIUS);
    kit::label(content, "YOUR CAREER CARD", LEFT, y + 16, {.font = font::semi, .size = 12, .color = accent()});
    auto line = [&](double at, const std::string& text, Color color) {
        kit::label(content, text, LEFT, y + at, {.size = 15, .color = color, .fit = width - 2 * LEFT});
    };
    line(38, card::line(card) + (card.label.empty() ? "" : " · " + card.label), engine::WHITE);
    line(62,
         card.best.empty() ? "No song released yet"
                           : "Best song: " + card.best + " (" + card::short_(card.bestStreams) + ")",
         look::DIM);
    // A peak of 0 counts as no peak and is left out, while awards and trophies are shown even at
    // 0.
    line(86,
         (card.peak ? "Peak #" + std::to_string(card.peak) + "   " : "") + "🏆 " + std::to_string(card.awards) +
             "   🥇 " + std::to_string(card.trophies),
         look::DIM);
    kit::rect(content, LEFT, y + 114, width - LEFT, 0.5, theme::color::separator);
    bool on = card::showWorth(db(), who());
    kit::label(content, "Show net worth", LEFT, y + 139, {.size = 16, .anchorY = 0.5});
    kit::toggle(content, width - LEFT, y + 139, on);
    // The whole lower strip reacts, not just the drawn switch. The lambda keeps the value of on
    // from this draw, and the new setting is its opposite.
    kit::tapArea(content, 0, y + 114, width, HEIGHT - 114, [this, on] {
        // Stored before render(), because the redraw reads the setting back through showWorth().
        card::setShowWorth(db(), who(), !on);
        pushCard(true);
        render();
        // Here on is still the old value, so true means that the net worth has just been hidden.
        toast(on ? "Your net worth is hidden from your card." : "Your net worth now shows on your card.");
    });
    return y + HEIGHT + 16;
}

// Offers the choices for the profile picture. Muting stops the player from choosing a new one, but
// does not stop the removal of the present one.
void Rizidi::pictureSheet() {
    std::vector<Choice> choices{{.label = "Choose Photo",
                                 .onTap =
                                     [this] {
                                         if (muted()) return;
                                         avatars::choose(here([this](const net::Error& error, int version) {
                                             if (!error.empty()) return void(failed(error));
                                             // The version is stored before the redraw, since
                                             // drawFace() hands it to the avatar. A value above 0
                                             // also brings up "Remove Photo" the next time the
                                             // sheet opens.
                                             profile_.avatarV = version;
                                             render();
                                             toast("Your new profile picture is set. Everyone sees it.");
                                         }));
                                     },
                                 .primary = true}};
    if (profile_.avatarV > 0)
        choices.push_back({.label = "Remove Photo", .color = theme::color::bad, .onTap = [this] {
                               avatars::remove(here([this](const net::Error& error) {
                                   if (!error.empty()) return void(failed(error));
                                   // Zero stands for no picture, so the remove choice is gone from
                                   // the next sheet.
                                   profile_.avatarV = 0;
                                   render();
                               }));
                           }});
    choices.push_back({.label = "Cancel"});
    offer("Profile Picture", "Everyone in Rizidi sees it next to your messages.", choices);
}

// ---- customize

void Rizidi::drawCustomize() {
    // Going back means emptying sub_, which makes drawYou() fall through to the profile.
    double top = frame(layer_, "Customize", [this] {
        sub_.clear();
        render();
    });
    list(top, [this](Group& content, double width) {
        constexpr double SAVE = 84;
        double y = page::sectionHeader(content, 0, "STATUS");
        // The field leaves 84 for the button and 8 between them, matching the button's left edge
        // at width - SAVE.
        Ref<engine::TextField> field =
            look::field(content, 0, y, width - SAVE - 8,
                        {.placeholder = "What's up? (60 characters)", .text = profile_.status, .most = 60});
        keep(field);
        // Shared by the Save button and by submitting the field. The text is copied before the
        // field loses focus, so what is saved is what stood there at that moment.
        auto save = [this, field] {
            std::string text = field->text();
            field->blur();
            saveStatus(text);
        };
        field->onSubmitted = save;
        y = look::button(content, width - SAVE, y, SAVE, {.label = "Save", .accent = accent(), .onTap = save}) + 20;
        y = swatches(content, page::sectionHeader(content, y, "THEME"), width, false);
        y = swatches(content, page::sectionHeader(content, y, "NAME COLOUR"), width, true);
        y = bubbleStyles(content, page::sectionHeader(content, y, "CHAT BUBBLES"), width);
        return banners(content, page::sectionHeader(content, y, "PROFILE BANNER"), width);
    });
}

// Cleans the status, cuts it to 60 bytes and saves it. The mute check follows the cleaning and is
// skipped for an empty result, so a muted player can still clear their status.
void Rizidi::saveStatus(const std::string& text) {
    std::string status = store::clean(text).text;
    if (!status.empty() && muted()) return;
    // The limit counts bytes, and the loop steps back while the cut would fall inside a UTF-8
    // character. With 59 plain letters and one two-byte character, 61 bytes in all, the cut at 60
    // lands on the second byte of that character, so end drops to 59 and the whole character goes.
    size_t end = std::min<size_t>(60, status.size());
    while (end < status.size() && end > 0 && (static_cast<unsigned char>(status[end]) & 0xC0) == 0x80) end--;
    profile_.status = status.substr(0, end);
    // The draft for this place is dropped now that its text has been taken over as the status.
    drafts_.erase(place());
    // Shows the player the cleaned and shortened text in place of what they typed. There may be no
    // field, hence the test.
    if (field_) field_->setText(profile_.status);
    // Whether the status is empty is noted at the time of the call, so the message fits what was
    // sent even if profile_.status has changed by the time of the reply.
    store::setStatus(profile_.status, here([this, empty = profile_.status.empty()](const net::Error& error) {
                         if (!error.empty()) return void(failed(error));
                         toast(empty ? "Status cleared." : "Status saved.");
                     }));
}

// Draws a grid of colours for the theme, or for the name colour when names is true, and returns
// the y below it. The flag decides which list is shown, which setting is marked as chosen and
// which one a tap changes.
double Rizidi::swatches(Group& content, double y, double width, bool names) {
    constexpr double SIZE = 48, STEP = 60, ROW = 76;
    std::vector<look::Tone> tones(look::ACCENTS.begin(), look::ACCENTS.end());
    // Only the name colour can go back to a default, so its list has one more tone in front.
    if (names) tones.insert(tones.begin(), {"", "Default", engine::WHITE});
    const std::string& chosen = names ? profile_.style.name : profile_.style.accent;
    // The 12 is the gap between swatches, added because the last column needs none after it. A
    // width of 360 gives 332 / 60, so 5 columns, and left becomes (360 - 288) / 2 = 36. The
    // minimum of 1 keeps the division and remainder below from using zero on a very narrow page.
    size_t columns = size_t(std::max(1.0, std::floor((width - 40 + 12) / STEP)));
    double left = (width - (double(columns) * STEP - 12)) / 2;
    for (size_t i = 0; i < tones.size(); i++) {
        const look::Tone& tone = tones[i];
        double x = left + double(i % columns) * STEP + SIZE / 2, middle = y + double(i / columns) * ROW + SIZE / 2;
        Ref<Group> group = content.add<Group>();
        Ref<Circle> circle = group->add<Circle>(SIZE / 2 - 4);
        circle->x = x;
        circle->y = middle;
        circle->fill = engine::Gradient{tone.color, {tone.color.r * 0.7, tone.color.g * 0.7, tone.color.b * 0.7}};
        if (chosen == tone.key) {
            Ref<Circle> ring = group->add<Circle>(SIZE / 2);
            ring->x = x;
            ring->y = middle;
            // An empty paint keeps the ring from covering the swatch, which was added before it.
            ring->fill = Paint{};
            ring->stroke = engine::Stroke{.paint = engine::WHITE, .width = 2.5};
        }
        kit::label(group, tone.label, x, middle + SIZE / 2 + 11,
                   {.size = 11, .color = look::DIM, .centred = true, .fit = STEP - 4});
        // The area is a full STEP wide, so neighbouring swatches leave no dead strip between them,
        // and tall enough to take in the label.
        kit::tapArea(
            content, x - STEP / 2, middle - SIZE / 2, STEP, ROW - 4,
            [this, names, key = tone.key] {
                // The key was copied into the lambda because tones is gone once drawing ends.
                // Working on a copy of the style changes one setting and keeps the others.
                RizidiStyle style = profile_.style;
                (names ? style.name : style.accent) = key;
                restyle(style, names ? "Name colour changed." : "Theme changed.");
            },
            group);
    }
    // Rounds the number of rows up: 13 tones in 5 columns give (13 + 4) / 5 = 3 rows, so a partly
    // filled last row still gets its full height.
    return y + double((tones.size() + columns - 1) / columns) * ROW + 8;
}

// Draws three equal cards side by side, each with a sample in the current accent colour, so they
// follow a change of theme on the next redraw.
double Rizidi::bubbleStyles(Group& content, double y, double width) {
    constexpr double HEIGHT = 84, GAP = 8;
    static constexpr std::array<std::pair<const char*, const char*>, 3> STYLES{
        {{"solid", "Solid"}, {"gradient", "Gradient"}, {"outline", "Outline"}}};
    double each = (width - 2 * GAP) / 3, x = 0;
    for (const auto& [key, label] : STYLES) {
        Ref<Group> group = content.add<Group>();
        Ref<Rect> card = kit::rect(group, x, y, each, HEIGHT, look::PANEL, 18);
        if (profile_.style.bubble == key) card->stroke = engine::Stroke{.paint = engine::WHITE, .width = 2.5};
        Ref<Rect> sample = kit::rect(group, x + 14, y + 16, each - 28, 30, accent(), 15);
        // key is a plain character pointer, and comparing it directly with a literal would compare
        // addresses. The string_view makes it a comparison of text.
        if (std::string_view(key) == "gradient")
            sample->fill = engine::Gradient{accent(), {accent().r * 0.66, accent().g * 0.66, accent().b * 0.66}};
        if (std::string_view(key) == "outline") {
            sample->fill = look::PANEL;
            sample->stroke = engine::Stroke{.paint = accent(), .width = 2};
        }
        kit::label(group, label, x + each / 2, y + 64,
                   {.font = font::medium, .size = 13, .centred = true, .fit = each - 10});
        kit::onTap(
            card,
            [this, key = std::string(key)] {
                RizidiStyle style = profile_.style;
                style.bubble = key;
                restyle(style, "Bubbles changed.");
            },
            group);
        x += each + GAP;
    }
    return y + HEIGHT + 20;
}

// Lists the banners as full-width bars, each showing its own look, with the choice of none first.
double Rizidi::banners(Group& content, double y, double width) {
    constexpr double HEIGHT = 46;
    static constexpr i18n::TextOf<"no banner"> NO_BANNER = "None";
    // The row moves the shared y down itself, so the calls need no positions. It takes its
    // surroundings by reference, which is fine as it is only called while drawing; the tap handler
    // runs later and therefore copies the key.
    auto row = [&](const std::string& key, const std::string& label) {
        Ref<Rect> ground = kit::rect(content, 0, y, width, HEIGHT, look::PANEL, 16);
        // A key without a banner leaves the plain panel colour in place.
        if (auto banner = look::banner(key)) ground->fill = *banner;
        if (profile_.style.banner == key) ground->stroke = engine::Stroke{.paint = engine::WHITE, .width = 2.5};
        kit::label(content, label, 18, y + HEIGHT / 2, {.font = font::semi, .size = 15, .anchorY = 0.5});
        kit::onTap(ground, [this, key] {
            RizidiStyle style = profile_.style;
            style.banner = key;
            restyle(style, "Banner changed.");
        });
        y += HEIGHT + 10;
    };
    row("none", NO_BANNER);
    for (const look::Banner& banner : look::BANNERS) row(banner.key, banner.label);
    return y;
}

// The one path by which the theme, name colour, bubbles and banner are changed. It takes the
// complete style, so callers start from a copy of the current one. profile_ is set before
// render(), and the page shows the choice at once without waiting for the store; the reply matters
// only when it brings an error.
void Rizidi::restyle(const RizidiStyle& style, const std::string& said) {
    profile_.style = style;
    store::setLook(style, here([this](const net::Error& error) {
                       if (!error.empty()) failed(error);
                   }));
    render();
    toast(said);
}

} // namespace game::online
