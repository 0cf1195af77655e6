// What heads the results of a search: a card of facts about a song, album, label, share or award show, and what
// people also ask. Each answers the y below it.
#pragma once

#include "phone/goggle/matches.h"

namespace game::goggle::panels {

double me(Browser&, Group& content, double y, double width);
double artist(Browser&, Group& content, double y, double width, const artist::store::Artist&);
double star(Browser&, Group& content, double y, double width, const Star&);
double song(Browser&, Group& content, double y, double width, const store::SongCard&);
double album(Browser&, Group& content, double y, double width, const store::AlbumCard&);
double label(Browser&, Group& content, double y, double width, const store::LabelCard&);
double stock(Browser&, Group& content, double y, double width, const store::StockCard&);
double awards(Browser&, Group& content, double y, double width, const store::AwardShowCard&);

struct Question {
    std::string question, answer;
};
double ask(Browser&, Group& content, double y, double width, const std::vector<Question>&);

} // namespace game::goggle::panels
