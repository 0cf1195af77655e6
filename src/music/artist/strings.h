// The article on an artist in words.
#pragma once

#include "core/i18n/i18n.h"

namespace game::artist::strings {

inline const i18n::Table TEXTS("artist_profile",
                               {{"PROFILE", "Background information"},
                                {"ORIGIN", "Origin"},
                                {"GENRES", "Genres"},
                                {"OCCUPATION", "Occupations"},
                                {"LABEL", "Labels"},
                                {"DEBUT", "Years active"},
                                {"TAG", "Known for"},
                                {"ACTS", "Associated acts"},
                                {"CAREER", "Career"},
                                {"STATS", "Career statistics"},
                                {"SONGS", "Songs released"},
                                {"BEST", "Peak chart position"},
                                {"WEEKS", "Weeks on chart"},
                                {"SCORE", "Total score"},
                                {"WITH_YOU", "Songs with you"},
                                {"POWER", "Power"},
                                {"CAREER_NOTE", "Career figures count from the weeks this save runs the charts."},
                                {"DISCOGRAPHY", "Discography"},
                                {"TOP_SONGS", "Singles"},
                                {"ALBUMS", "Albums"},
                                {"NEWEST", "Latest release"},
                                {"SEE_ALSO", "See also"},
                                {"NO_CHARTS", "No chart entries yet."},
                                {"NOT_FOUND", "Article not found"},
                                {"NO_PROFILE", "This artist has no profile in this save."},
                                {"WEEK", "Week"},
                                {"PRESENT", "present"},
                                {"NOT_ON_CHART", "-"},
                                {"EDIT", "Edit this article"}});

} // namespace game::artist::strings
