#include "game/saving/slots/widgets/AsyncButtonClickListener.h"
#include <functional>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/tasks/Cancelled.h"
#include "engine/ui/Button.h"
#include "game/saving/folder/AtExit.h"

Task<> AsyncButtonClickListener::WaitClickAsync(Ref<Button> button, CancelToken token) {
    Ref<AsyncButtonClickListener> listener = &button->Owner().Add<AsyncButtonClickListener>();
    AtExit<std::function<void()>> remove([listener] { Destroy(listener); });
    button->OnClick.Add(listener.Get(), &AsyncButtonClickListener::Click);
    while (!listener || !listener->clicked) {
        if (!listener || token.IsCancelled()) throw Cancelled();
        co_await NextFrame();
    }
}

Task<bool> AsyncButtonClickListener::WaitEitherAsync(Ref<Button> first, Ref<Button> second) {
    CancelSource loser;
    Task<> one = WaitClickAsync(first, loser.Token()), other = WaitClickAsync(second, loser.Token());
    while (!one.IsDone() && !other.IsDone()) co_await NextFrame();
    loser.Cancel();
    (one.IsDone() ? one : other).Result();  // throws when it ended without a click
    co_return one.IsDone();
}

void AsyncButtonClickListener::Describe(TypeBuilder<AsyncButtonClickListener>& type) {
    type.Name("Game", "SaveSystem.UI.AsyncButtonClickListener");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<AsyncButtonClickListener>;
