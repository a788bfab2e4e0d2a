#include "game/promotion/banners/RotatingBanner.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/kit/Lists.h"
#include "game/promotion/client/FileClientExtensions.h"

void RotatingBanner::OnDestroyed() {
    BaseBanner::OnDestroyed();
    CancelIteration();
}

void RotatingBanner::BeginIteration() {
    _impressions.clear();
    passedOver.reset();
    IterateGame();
}

void RotatingBanner::CancelIteration() {
    _tokenSource.Cancel();
    CancelCalls(&RotatingBanner::IterateGame);
}

std::optional<ResolvedGameInfo> RotatingBanner::ActiveGame() const {
    if (!_activeGameIndex || !Kit::Has(ShownGames(), *_activeGameIndex)) return std::nullopt;
    return ShownGames()[*_activeGameIndex];
}

void RotatingBanner::IterateGame() {
    CancelIteration();
    _tokenSource = CancelSource();
    if (!ShownGames().empty()) ShowNext(_tokenSource.Token());  // a new list comes before the banner is told of it
}

Task<> RotatingBanner::ShowNext(CancelToken token) {
    const std::optional<int> last = passedOver ? passedOver : _activeGameIndex;
    int next = last ? *last + 1 : _activeGameIndex.emplace(0);
    if (!Kit::Has(ShownGames(), next)) next = 0;
    const GameInfo::Pointer game = ShownGames()[next].Info;
    try {
        auto load = FileClientExtensions::CreateTextureFromKeyAsync(FileClient(), PictureKey(*game), true, token);
        Ref<Texture> texture = co_await load;
        if (token.IsCancelled()) co_return DestroyNow(texture);
        passedOver = next;
        if (texture) {
            passedOver.reset();
            _activeGameIndex = next;
            ProgressEntry(texture);
            if (!Kit::Contains(_impressions, game)) {
                _impressions.push_back(game);
                DispatchImpressionGameEvent(*game, GetCusomizer(*game));
            }
        }
    } catch (const InternetNotReachableException&) {  // the same game is tried again
    } catch (const Cancelled&) {
    } catch (...) {
        passedOver = next;
        Log::Exception(std::current_exception());
    }
    if (!token.IsCancelled()) CallLater(&RotatingBanner::IterateGame, _changeDisplayedGameDelay);
}

void RotatingBanner::Describe(TypeBuilder<RotatingBanner>& type) {
    type.Name("Game", "CrossPromo.RotatingBanner");
    type.Base<BaseBanner>();
    type.NeverSaved();
    type.Method("IterateGame", &RotatingBanner::IterateGame);
}
template struct Registered<RotatingBanner>;
