// X: one profile, the player's own with its editor, or anybody's with the ways to them.
#include "core/i18n/plural.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/artist/look.h"
#include "music/artist/store.h"
#include "phone/social/profile.h"
#include "phone/x/strings.h"
#include "phone/x/view.h"
#include "ui/avatar.h"
#include "ui/page.h"
#include "ui/photo.h"
#include "ui/profile_editor.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::x {

using namespace game::ui;
using kit::label;
using kit::rect;
namespace font = theme::font;
namespace profile = social::profile;

namespace {

class Profile : public Screen {
    static constexpr double BANNER = 104, FACE = 70;

    std::optional<store::Account> account; // nobody: the player
    struct Facts {
        std::string name, handle, bio, place;
        int64_t following = 0, followers = 0;
        Color tone = view::BLUE;
    };

    void draw(const Params& params) override {
        int64_t id = int64_t(params["id"].number());
        if (id != 0) account = store::account(db(), who(), id);
        if (id != 0 && !account) {
            double top = topBar({.onBack = [this] { goBack(); }, .title = "Profile"});
            view::nothing(*list(top)->content().add<Group>(), 0, theme::screen().width, strings::NOTHING_YET);
            nav("home");
            return;
        }
        constexpr const char* TABS[] = {"tweets", "replies", "media", "likes"};
        int tab = std::clamp(params["tab"].whole(1), 1, 4);
        theme::ScreenRect screen = theme::screen();
        Ref<ScrollView> list = this->list(screen.fullTop);
        double y = head(list->content(), list->width(), screen.top - screen.fullTop);
        y = view::tabs(list->content(), 0, y, list->width(),
                       {"Posts", strings::TAB_REPLIES, strings::TAB_MEDIA, strings::TAB_LIKES}, tab,
                       [this](int tab) {
                           reload({{"tab", tab}, {"edit", {}}});
                       });

        std::vector<view::Card> cards;
        for (const store::Item& item :
             store::profileTweets(db(), who(), account ? std::optional(account->id) : std::nullopt, TABS[tab - 1],
                                  [this](int64_t post) { return photo::exists(photo::postName(who(), post)); })) {
            cards.push_back(card(item));
            view::Card& card = cards.back();
            if (account && tab == 3) {
                card.tag = item.kind == "news" ? strings::NEWS_TAG : strings::RELEASE_TAG;
                card.title = item.text;
            }
            int64_t author = item.own ? 0 : item.account;
            if (author != id) card.onOpen = [this, author] { openProfile(author); };
        }
        if (cards.empty())
            view::nothing(list->content(), y - 20, list->width(),
                          tab == 3   ? strings::NO_MEDIA
                          : tab == 2 ? strings::REPLIES_SOON
                                     : strings::NOTHING_YET);
        else
            view::posts(*list, y, std::move(cards));

        page::backOverPicture(view(), list, screen.top - screen.fullTop + BANNER - FACE / 2, view::INK,
                              [this] { goBack(); });
        nav("home");
        if (!account && params["edit"].truth()) edit(params["draft"].record());
    }

    void goBack() { back(params()["from"].text("x_home"), params()["fromParams"].record()); }

    Facts facts() {
        if (!account)
            return {.name = shown,
                    .handle = "@" + model::squash(me.name),
                    .bio = profile::get(db(), who(), Platform::X).bio,
                    .following = store::followingCount(db(), who()),
                    .followers = me.twFollowers};
        Facts facts{.name = account->name,
                    .handle = account->handle,
                    .following = 40 + account->id * 37 % 900,
                    .followers = account->followers,
                    .tone = {0, 0.74, 0.63}};
        if (account->kind == "news") facts.tone = {0.98, 0.78, 0.18};
        if (account->kind != "artist" && account->kind != "wartist") return facts;
        facts.tone = {0.72, 0.36, 0.98};
        bool abroad = account->kind == "wartist";
        auto artist = abroad ? artist::store::viewWorld(db(), who(), account->ref)
                             : artist::store::view(db(), who(), account->ref);
        if (!artist) return facts;
        auto known = [](const std::string& text) { return text == "-" ? std::string() : text; };
        std::string city = i18n::tr(known(artist->city)), label = known(artist->label);
        if (abroad && !city.empty()) city += ", " + world::catalog::name(artist->country);
        facts.bio = artist::look::life(artist->bio, artist->tag);
        facts.place = city + (city.empty() || label.empty() ? "" : "  ·  ") + label;
        return facts;
    }

    double head(Group& content, double width, double safeTop) {
        constexpr double RING = 39, FACE_X = 52;
        Facts facts = this->facts();
        double room = width - 2 * view::MARGIN, banner = safeTop + BANNER;
        std::string picture = account ? "" : profile::banner(Platform::X, who());
        Ref<Rect> ground = rect(content, 0, 0, width, banner, engine::WHITE);
        if (photo::exists(picture))
            ground->fill = photo::paint(picture);
        else
            ground->fill = Gradient{
                facts.tone, {facts.tone.r * 0.45, facts.tone.g * 0.45, facts.tone.b * 0.6}, engine::Toward::RIGHT};
        Ref<Circle> ring = content.add<Circle>(RING);
        ring->x = FACE_X;
        ring->y = banner;
        ring->fill = view::INK;
        view::avatar(content, FACE_X, banner, FACE, facts.name, account ? account->id : who(),
                     account ? "" : face(), !account || account->kind != "news");

        double right = width - view::MARGIN, middle = banner + 26;
        if (account) {
            view::pill(content, right - 50, middle, 100, followPill(*account));
            view::pill(content, right - 100 - 8 - 44, middle, 88,
                       {.label = "Message", .onTap = [this] {
                            leaveTo("x_thread", {{"account", account->id}});
                        }});
        } else {
            view::pill(content, right - 56, middle, 112,
                       {.label = strings::EDIT_PROFILE, .onTap = [this] { edit(); }});
        }

        double y = banner + 58;
        Ref<Label> name = label(content, "", view::MARGIN, y, {.font = font::black, .size = 20, .anchorY = 0.5});
        name->text = facts.name;
        engine::fitText(name, {.width = width - 56, .smallest = 11, .ending = "…"});
        if (account && account->verified) view::tick(content, view::MARGIN + name->width() + 12, y);
        y += 21;
        label(content, "", view::MARGIN, y, {.size = 14, .color = view::MUTED, .anchorY = 0.5})->text =
            facts.handle;
        y += 18;
        if (!facts.bio.empty()) {
            Ref<Label> bio = label(content, account ? facts.bio : "", view::MARGIN, y, {.size = 15, .width = room});
            if (!account) bio->text = facts.bio;
            y += bio->height() + 8;
        }
        if (!facts.place.empty()) {
            Ref<Label> place = label(content, facts.place, view::MARGIN, y + 8,
                                     {.size = 14, .color = view::MUTED, .anchorY = 0.5});
            engine::fitText(place, {.width = room, .smallest = 10, .step = 0.5, .ending = "…"});
            y += 24;
        }
        double x = view::MARGIN;
        for (auto& [count, what] : {std::pair{facts.following, std::string(strings::FOLLOWING)},
                                    {facts.followers, std::string(strings::FOLLOWERS)}}) {
            std::string number = view::count(count) + " ",
                        words = i18n::counted(number + what, i18n::language().code); // the number chooses the form
            Ref<Label> figure =
                label(content, view::count(count), x, y + 10, {.font = font::bold, .size = 14, .anchorY = 0.5});
            x += figure->width() + 4;
            x += label(content, words.substr(words.starts_with(number) ? number.size() : 0), x, y + 10,
                       {.size = 14, .color = view::MUTED, .anchorY = 0.5})
                     ->width() +
                 22;
        }
        return y + 26;
    }

    void edit(const Params& draft = {}) {
        profile::SocialProfile stored = profile::get(db(), who(), Platform::X);
        profile_editor::Options look{.picture = profile::picture(Platform::X, who()),
                                     .banner = profile::banner(Platform::X, who()),
                                     .fallback = ui::avatar::photo(db(), who()),
                                     .bioMax = profile::bioMax(Platform::X),
                                     .appName = "X",
                                     .accent = view::BLUE,
                                     .title = "Edit profile",
                                     .name = draft["name"].text(stored.name),
                                     .bio = draft["bio"].text(stored.bio),
                                     .namePlaceholder = me.name,
                                     .nameLabel = "Name",
                                     .bioLabel = "Bio",
                                     .bannerLabel = "Header"};
        look.onSave = [this](const std::string& name, const std::string& bio) {
            profile::set(db(), who(), Platform::X, name, bio);
            reload({{"edit", {}}, {"draft", {}}});
        };
        look.onReopen = [this](const profile_editor::Draft& draft) {
            reload({{"edit", true}, {"draft", Params{{"name", draft.name}, {"bio", draft.bio}}}});
        };
        profile_editor::open(view(), look);
    }
};

const scenes::Entry<Profile> entry("x_profile");

} // namespace
} // namespace game::x
