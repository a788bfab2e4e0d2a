#pragma once
#include <string>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

/// Shows one of the content service's texts in the player's language, as soon as it is there.
class TranslatedText : public Component {
public:
    std::string _key = "translation_key";
    Ref<Label> _text;
    bool _showMissingKey = true;  // false: the label keeps what it says when there is no such text
    Event<TranslatedText*> OnTextSet;

    void UpdateKey(std::string newKey);

protected:
    void Start() override { UpdateKey(_key); }
    void OnDestroyed() override { _tokenSource.Cancel(); }

private:
    CancelSource _tokenSource;

    Task<> LookUp(std::string key, CancelToken token);

    static void Describe(TypeBuilder<TranslatedText>& type);
    friend TypeAccess;
};
