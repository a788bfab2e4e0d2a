#pragma once
#include <optional>
#include <vector>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Lets a task wait for a button. One of these sits on the button for the length of each wait.
class AsyncButtonClickListener : public Component {
public:
    /// Ends cancelled with the token, and when the button is destroyed. A click in the same frame beats the token.
    static Task<> WaitClickAsync(Ref<Button> button, CancelToken token);
    /// Waits for one of several buttons: which one it was.
    static Task<size_t> WaitAnyAsync(std::vector<Ref<Button>> buttons);
    /// Waits for one of two buttons: true for the first.
    static Task<bool> WaitEitherAsync(Ref<Button> first, Ref<Button> second);

private:
    bool clicked = false;

    void Click() { clicked = true; }

    static void Describe(TypeBuilder<AsyncButtonClickListener>& type);
    friend TypeAccess;
};
