#pragma once
#include "engine/core/Question.h"
#include "game/core/Engine.h"

/// A veto chain: behaviours add questions, and the first that answers true refuses. An empty chain
/// refuses nothing. Each question is held once, and a dead listener is no longer asked.
template <class... A> class ObjectInterogation {
public:
    template <class L, class M> void Add(L* listener, bool (M::*question)(A...)) {
        interogations.AddOnce(listener, question);
    }
    template <class L, class M> void Remove(L* listener, bool (M::*question)(A...)) {
        interogations.Remove(listener, question);
    }
    void Add(bool (*question)(A...)) { interogations.AddOnce(question); }
    void Remove(bool (*question)(A...)) { interogations.Remove(question); }

    bool Invoke(A... arguments) { return !interogations.AllFalse(arguments...); }

private:
    Question<A...> interogations;
};
