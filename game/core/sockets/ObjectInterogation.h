#pragma once
#include "engine/core/Question.h"
#include "game/core/Engine.h"

/// A veto chain: behaviours add questions, and the first that answers true refuses. An empty chain
/// refuses nothing. Each question is held once, and a dead listener is no longer asked.
template <class... A> class ObjectInterogation {
public:
    template <class L, class M> void Add(L* listener, bool (M::*question)(A...)) {
        questions.AddOnce(listener, question);
    }
    template <class L, class M> void Remove(L* listener, bool (M::*question)(A...)) {
        questions.Remove(listener, question);
    }
    void Add(bool (*question)(A...)) { questions.AddOnce(question); }
    void Remove(bool (*question)(A...)) { questions.Remove(question); }

    bool Invoke(A... arguments) { return !questions.AllFalse(arguments...); }

private:
    Question<A...> questions;
};
