#include "game/saving/slots/widgets/AsyncButtonClickListener.h"
#include <algorithm>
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

Task<size_t> AsyncButtonClickListener::WaitAnyAsync(std::vector<Ref<Button>> buttons) {
    CancelSource losers;
    std::vector<Task<>> waits;
    for (const Ref<Button>& button : buttons) waits.push_back(WaitClickAsync(button, losers.Token()));
    auto first = waits.end();
    while ((first = std::ranges::find_if(waits, &Task<>::IsDone)) == waits.end()) co_await NextFrame();
    losers.Cancel();
    first->Result();  // throws when it ended without a click
    co_return first - waits.begin();
}

Task<bool> AsyncButtonClickListener::WaitEitherAsync(Ref<Button> first, Ref<Button> second) {
    std::vector<Ref<Button>> both{first, second};
    const size_t clicked = co_await WaitAnyAsync(both);
    co_return clicked == 0;
}

void AsyncButtonClickListener::Describe(TypeBuilder<AsyncButtonClickListener>& type) {
    type.Name("Game", "SaveSystem.UI.AsyncButtonClickListener");
    type.Base<Component>();
    type.NeverSaved();
}
template struct Registered<AsyncButtonClickListener>;
