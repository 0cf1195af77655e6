#include "online/rizidi_table.h"

#include "online/config.h"
#include "online/pack_rules.h"
#include "online/rizidi_rules.h"

#include <nlohmann/json.hpp>

namespace game::online::rizidi_rules {

namespace {

// ---- values

Value text(std::string_view name, double most, double least = 0, std::string_view like = {}) {
    return {name, Value::TEXT, most, least, like};
}
Value news(std::string_view name, double most) { return {name, Value::NEWS, most}; }
Value number(std::string_view name, double most, double least = 0) { return {name, Value::NUMBER, most, least}; }
Value count(std::string_view name) { return number(name, 1e9); }
Value time(std::string_view name = "") { return {name, Value::TIME}; }
Value me(std::string_view name = "") { return {name, Value::ME}; }
Value yes(std::string_view name = "") { return {name, Value::YES}; }
Value each(std::string_view name, double most, Value value) {
    return {name, Value::EACH, most, 0, {}, {std::move(value)}};
}
template <class... Fields>
Value part(std::string_view name, Fields... fields) {
    return {name, Value::RECORD, 0, 0, {}, {std::move(fields)...}};
}
template <class... Fields>
Value record(Fields... fields) {
    return part("", std::move(fields)...);
}

// ---- what a row can't say

std::string isPack(const Change& to) { return pack_rules::problem(*to.after); }

std::string grows(const Change& to) {
    const std::string& written = to.parts.at("WEEK");
    // By the server's clock; phones may be a day off.
    auto near = [&](int64_t days) { return written == std::to_string(week(to.now / 1000 + days * DAY)); };
    if (!near(-1) && !near(1)) return "not this week's challenge";
    const Json &score = at(*to.after, {"score"}), &last = at(*to.before, {"score"});
    if (!score.is_number() || score > mostScore(std::stoll(written))) return "bad score";
    return last.is_number() && score < last ? "a score only grows" : "";
}

} // namespace

std::vector<std::string_view> split(std::string_view text, char at) {
    std::vector<std::string_view> parts;
    for (; !text.empty(); text.remove_prefix(std::min(text.size(), parts.back().size() + 1)))
        parts.push_back(text.substr(0, text.find(at)));
    return parts;
}

const std::map<std::string_view, std::string>& patterns() {
    auto oneOf = [](const auto& words) {
        std::string all;
        for (std::string_view word : words) all += (all.empty() ? "" : "|") + std::string(word);
        return all;
    };
    static const std::string KEY = "[A-Za-z0-9_-]+";
    static const std::map<std::string_view, std::string> ALL_OF_THEM{
        {"KEY", KEY},
        {"GEN", KEY},
        {"PAIR", KEY},
        {"CO", KEY},
        {"NICK", "[a-z0-9_]{3,16}"}, // letters that look like others would make two nicknames of one
        {"CODE", "[A-Z0-9]{6}"},
        {"ROOM", oneOf(ROOMS)},
        {"WEEK", "[0-9]{1,6}"},
        {"SLOT", "slot[1-" + std::to_string(config::SAVE_SLOTS) + "]"},
        {"PART", "c([1-7]?[0-9]|" + std::to_string(config::SAVE_CHUNKS) + ")"},
        {"EMOJI", oneOf(REACTION_LIST)},
        {"TIER", "UNKNOWN|LOCAL NAME|RISING NAME|STAR|ICON|LEGEND"}};
    return ALL_OF_THEM;
}

const std::vector<Row>& table() {
    static const Value
        YES = yes(),
        TIME = time(), EMOJI = text("", 8, 1, "EMOJI"),
        LOGIN = record(me("uid"), text("n", 16), text("s", 64), text("e", 1024), number("r", 1e9)),
        PROFILE =
            record(Value{"name", Value::NICK, 16, 1}, news("artist", 64), news("status", 64), text("code", 6),
                   text("color", 16), text("provider", 16), time("seen"), count("avatarV"), count("avatarLast"),
                   part("style", text("accent", 16), text("name", 16), text("bubble", 16), text("banner", 16))),
        PICTURE = record(text("img", IMG_MAX, 1), count("v")),
        CARD = record(text("artist", 64), number("year", 3000), number("fans", 1e10), text("best", 80),
                      number("bestStreams", 1e12), number("peak", 200), number("awards", 10000), text("label", 64),
                      number("level", 100), number("worth", 1e13), number("weekly", 1e11),
                      number("trophies", 10000), time("ts"), text("home", 2), number("countries", 12)),
        LINE = record(me("uid"), text("text", 300, 1), text("name", 64), time("ts"), count("av"), text("nc", 16)),
        MESSAGE = record(me("uid"), text("text", 300), time("ts"), text("img", IMG_MAX),
                         part("reply", text("id", 64), text("text", 64)),
                         part("card", text("kind", 16), text("title", 80), text("line", 120)),
                         part("invite", text("artist", 64), number("fans", 1e12), yes("accepted"))),
        PREVIEW = record(text("name", 64), text("last", 64), time("ts"), count("unread")),
        REQUEST = record(news("name", 64), time("ts")),
        SCORE = record(number("score", 1e10), news("name", 64), time("ts")),
        CAREER = record(me("ownerUid"), number("score", pack_rules::HIGHEST_SCORE), news("name", 128),
                        text("tier", 16, 0, "TIER"), number("year", 9999), number("week", 99), time("updatedAt")),
        PACK = record(
            me("ownerUid"), text("name", 300), text("author", 300), text("status", 16), time("createdAt"),
            each("artists", pack_rules::MOST_ARTISTS,
                 record(text("nick", pack_rules::LONGEST_NAME, 1), number("price", pack_rules::HIGHEST_PRICE)))),
        SAVE = record(
            text("gen", 64, 1, "GEN"), number("chunks", config::SAVE_CHUNKS), number("size", 1e9),
            number("sum", 1e10), yes("packed"), time("ts"), text("device", 40),
            each("characters", 100,
                 record(text("name", 300), number("year", 9999), number("week", 99), number("cash", 1e18, -1e18)))),
        REPORT = record(me("by"), text("about", 128, 1, "KEY"), text("text", 300), text("where", 16), time("ts")),
        PENALTY = record(number("until", 1e16), text("reason", 120), text("by", 128), text("name", 64), time("ts")),
        ANNOUNCED = record(text("text", 300), text("by", 128), time("ts")), TRADED = record();

    static const std::vector<Row> ROWS{
        // path, who writes, removes and reads it, what it is
        {"logins/NICK", "PLAYERS", "", "ANYBODY", LOGIN, EARLY, {.after = "logins/NICK"}}, // with another password
        {"logins/NICK", "PLAYERS", "", "ANYBODY", LOGIN, EARLY | UNMUTED},
        {"profiles/ME", "ME", "", "PLAYERS", PROFILE, EARLY},
        {"profiles/ME", "", "", "ADMINS", PROFILE, 0, {.page = ALL}},
        {"profiles/ME/status", "ADMINS", "", "", text("", 0)},
        {"profiles/ME/avatarV", "ADMINS", "", "", number("", 0)},
        {"codes/CODE", "PLAYERS", "", "PLAYERS", me(), EARLY | ONCE},
        {"avatars/ME", "ME", "ME ADMINS", "PLAYERS", PICTURE, UNMUTED},
        {"cards/ME", "ME", "ME", "PLAYERS", CARD, UNMUTED},

        {"lobby/KEY", "PLAYERS", "ADMINS", "PLAYERS", LINE, SAID | UNMUTED, {.page = 60}},
        {"rooms/ROOM/KEY", "PLAYERS", "ADMINS", "PLAYERS", LINE, SAID | UNMUTED, {.page = 60}},
        {"dms/PAIR/KEY", "PAIR", "", "PAIR", MESSAGE, SAID | UNMUTED, {.page = 80}},
        {"dms/PAIR/KEY/re/ME", "ME", "ME", "PAIR", EMOJI, UNMUTED, {.after = "dms/PAIR/KEY"}},
        {"seen/PAIR/ME", "ME", "ME", "PAIR", TIME},
        {"typing/PAIR/ME", "ME", "ME", "PAIR", TIME},
        {"inbox/ME/OTHER", "ME", "ME", "ME", PREVIEW, 0, {.page = 200, .by = "ts"}},
        {"inbox/ME/OTHER", "OTHER", "", "", PREVIEW, UNMUTED},

        {"friends/ME/OTHER", "ME", "ME", "ME", YES, 0, {.page = ALL, .most = 1000}},
        {"blocks/ME/OTHER", "ME", "ME", "ME", YES, 0, {.page = ALL, .most = 1000}},
        {"requests/TO/FROM", "FROM", "TO FROM", "TO", REQUEST, HEARD, {.page = 200, .by = "ts"}},
        {"accepted/FROM/TO", "TO", "TO FROM", "FROM", YES, HEARD, {.page = ALL, .after = "requests/TO/FROM"}},

        {"challenge/WEEK/ME", "ME", "ADMINS", "PLAYERS", SCORE, GROWN, {.page = 100, .by = "score", .also = grows}},
        {"leaderboard/ME", "ME", "ADMINS", "ANYBODY", CAREER, GROWN, {.page = 50, .by = "score"}},
        {"publicPacks/KEY",
         "PLAYERS",
         "",
         "ANYBODY",
         PACK,
         SAID | UNMUTED,
         {.page = 20, .most = 5, .also = isPack}},

        {"cloudSaves/ME/SLOT", "ME", "ME", "ME", SAVE, 0, {.page = ALL}},
        {"cloudSaveData/ME/SLOT/GEN/PART", "ME", "ME", "ME", text("", 530'000)},

        {"reports/KEY", "PLAYERS", "ADMINS", "ADMINS", REPORT, SAID | HEARD, {.page = 200, .most = 50}},
        {"admins/PLAYER", "ADMINS", "ADMINS", "PLAYERS", YES, 0, {.page = ALL}},
        {"bans/PLAYER", "ADMINS", "ADMINS", "PLAYER ADMINS", PENALTY, 0, {.page = ALL, .unless = "admins/PLAYER"}},
        {"mutes/PLAYER", "ADMINS", "ADMINS", "PLAYER ADMINS", PENALTY, 0, {.page = ALL, .unless = "admins/PLAYER"}},
        {"announce", "ADMINS", "ADMINS", "PLAYERS", ANNOUNCED},

        // The market's own rules judge what is written there.
        {"mkt/cos/CO", "", "", "PLAYERS", TRADED, 0, {.page = ALL}},
        {"mkt/holders/CO/ME", "", "", "PLAYERS", TRADED, 0, {.page = ALL}},
        {"mkt/port/ME/CO", "", "", "PLAYERS", TRADED, 0, {.page = ALL}},
        {"mkt/stats/ME", "", "", "PLAYERS", TRADED, 0, {.page = ALL}},
        {"mkt/limits/ME", "", "", "PLAYERS", TRADED},
        {"mkt/members/ME", "", "", "PLAYERS", TRADED},
        {"mkt/tickers/KEY", "", "", "PLAYERS", TRADED},
        {"mkt/trades/CO/KEY", "", "", "PLAYERS", TRADED},
        {"mkt/history/CO/KEY", "", "", "PLAYERS", TRADED, 0, {.page = 168}},
        {"mkt/reports/CO/KEY", "", "", "PLAYERS", TRADED, 0, {.page = 60}},
        {"mkt/feed/KEY", "", "", "PLAYERS", TRADED, 0, {.page = 60}},
    };
    return ROWS;
}

} // namespace game::online::rizidi_rules
