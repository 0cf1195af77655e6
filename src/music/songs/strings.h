// The texts of PROJECTS, of writing a song and of its page.
#pragma once

#include "core/i18n/i18n.h"

namespace game::songs::strings {

inline const i18n::Table PROJECTS("third", {{"UNRELEASED", "UNRELEASED"},
                                            {"SONGS", "SONGS"},
                                            {"ALBUMS", "ALBUMS"},
                                            {"VIDEOS", "VIDEOS"},
                                            {"COLLAB ALBUMS", "COLLAB ALBUMS"},
                                            {"MY STUDIO", "MY STUDIO"},
                                            {"SKILLS", "SKILLS"},
                                            {"LYRICS", "LYRICS"},
                                            {"VOICE", "VOICE"},
                                            {"PRE-PROMOTION", "PRE-PROMOTION"},
                                            {"SINGLES", "SINGLES"}});

inline const i18n::Table TEXTS("newsong", {{"TITLE", "TITLE"},
                                           {"LYRICS", "LYRICS"},
                                           {"PRODUCER", "PRODUCER"},
                                           {"FEATS", "FEATS"},
                                           {"ADD_FEATS", "ADD FEATS"},
                                           {"NEXT", "NEXT"},
                                           {"ME", "ME"},
                                           {"MY_STUDIO", "MY STUDIO"},
                                           {"LEGENDS_STUDIO", "LEGENDS STUDIO"},
                                           {"TITLE_PLACEHOLDER", "enter a title..."},
                                           {"SUMMARY", "SUMMARY"},
                                           {"TOTAL", "TOTAL"}});

inline const i18n::Table SONG("song", {{"1", "LYRICS"},
                                       {"2", "VOICE"},
                                       {"3", "RELEASE"},
                                       {"4", "RELEASE (SINGLES ONLY)"},
                                       {"5", "ADD FEATURES"},
                                       {"6", "CHANGE ALBUM"},
                                       {"7", "CHANGE TITLE"},
                                       {"8", "DELETE THIS SONG"},
                                       {"9", "FOR SURE?"}});

} // namespace game::songs::strings
