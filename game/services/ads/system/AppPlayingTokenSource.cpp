#include "game/services/ads/system/AppPlayingTokenSource.h"
#include <stdexcept>
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "game/services/ads/system/DestroyNotifyComponent.h"

std::unique_ptr<AppPlayingTokenSource> AppPlayingTokenSource::Create() {
    if (!_tracker) {
        constexpr int NotEditable = 8;
        SceneObject& holder = SceneObject::Create("TrackAppRunning");
        holder.hideFlags = NotEditable;
        Scenes::Preserve(holder);
        _tracker = &holder.Add<DestroyNotifyComponent>();
    }
    auto source = std::make_unique<AppPlayingTokenSource>();
    source->_comp = _tracker;
    _tracker->Destroyed.Add(source.get(), &AppPlayingTokenSource::Cancel);
    return source;
}

CancelToken AppPlayingTokenSource::Token() {
    ThrowIfDisposed("get token");
    if (!_comp) _source->Cancel();
    return _source->Token();
}

void AppPlayingTokenSource::Cancel() {
    ThrowIfDisposed("cancel");
    StopListening();
    _source->Cancel();
}

void AppPlayingTokenSource::Dispose() {
    ThrowIfDisposed("dispose");
    StopListening();
    _source.reset();
}

void AppPlayingTokenSource::ThrowIfDisposed(const char* attempt) const {
    if (!_source) throw std::logic_error(std::string("Cannot ") + attempt + " because object was already disposed!");
}

void AppPlayingTokenSource::StopListening() {
    if (_comp) _comp->Destroyed.Remove(this, &AppPlayingTokenSource::Cancel);
    _comp = nullptr;
}
