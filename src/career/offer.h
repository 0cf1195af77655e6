// What a week can offer, by its number in the save.
#pragma once

namespace game::career::offer {

enum Type {
    PAYMENT = 1, // stays when the others go
    DEALING,
    ROBBERY,
    BEATS,
    LYRICS,
    CONCERT,
    TELEVISION,
    FIGHT,
    BAIL,
    TROLLING,
    BILLBOARD,
    FAN_MEETING,
    CHARITY,
    INTERVIEW,
    GAMING,
    LIVE,
    VLOG,
    HEARING,
    KILLING,
    ESCAPE,
    FESTIVAL, // from here on they stand in the catalogue of week/actions
    DJ_SET,
    OPENER,
    PHOTOSHOOT,
    PODCAST,
    PRESENTER,
    CAMP,
    POPUP,
    QUESTIONS,
    SIGNING,
    HOSPITAL,
    MARATHON,
    MEME,
    PAPARAZZI,
    LEAK,
    DISS,
    GAMBLE,
    SPONSOR,
    VACATION,
    THERAPY,
    COACH,
    GYM,
    RETREAT
};

} // namespace game::career::offer
