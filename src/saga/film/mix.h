// The sound of a film: a bed of music, one of the place, and effects, each on channels of their own.
#pragma once

#include <string>

namespace game::saga::film {

class FilmMix {
public:
    FilmMix();
    ~FilmMix();                                               // the game's own music goes on
    void music(const std::string& name, double fade = -1);    // no name: silence; below 0 the usual time
    void ambience(const std::string& name, double fade = -1); // the same
    void effect(const std::string& name, double volume = 1);
    void duck(bool on); // while the player decides
    void pause(bool on);
    void stopAll(double fade = 0.4);

private:
    void bed(int channel, std::string& now, const std::string& name, double volume, double fade);
    std::string music_, ambience_;
    int next_ = 0;
    bool ducked_ = false, pausedMusic_ = false;
};

} // namespace game::saga::film
