#include "engine/scene/frame/Phases.h"
#include "engine/film/Theora.h"
#include "engine/film/VideoPlayer.h"

namespace engine {

void Phases::AdvanceFilms() {
    auto& films = VideoPlayer::playing;
    std::erase_if(films, [](const Ref<VideoPlayer>& player) { return !player || !player->film; });
    for (size_t i = 0; i < films.size(); ++i)  // the end of one may start another
        if (films[i] && films[i]->film) films[i]->Advance();
}

}
