#pragma once
#include <optional>
#include <string>
#include <vector>
#include "engine/device/json/JsonValue.h"
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class ScriptableValueBase;

/// Keeps chosen values in a small file of this app: reads it at the start, writes it after changes.
class ScriptableValueSaver : public Component {
public:
    struct Entry {
        std::string SaveKey;
        Ref<ScriptableValueBase> ValueBase;

        static void Describe(TypeBuilder<Entry>& type);
    };

    Ref<ScriptableValueBase> TryGetValue(const std::string& key) const;  // none: no such entry
    std::optional<JsonValue::Map> LoadDictionary() const;  // none without a file, or when that holds no map
    void LoadState();
    void SaveState();
    void TrySaveAsync();  // changes made during a write are written afterwards

protected:
    void Start() override;
    void OnPause(bool paused) override;
    void OnDestroyed() override;

private:
    // saved
    std::string _saveKey;
    std::string _saveDirectory = "ScriptableValues";
    float _delayedSave = 0;
    std::vector<Entry> _entries;
    bool _asyncLoad = false;

    bool _ignoreChange = false;
    bool _savePending = false;       // a delayed save is on its way
    bool _changedMeanwhile = false;  // since the running save took the values
    bool _isFailureTold = false;     // until a save succeeds again
    std::string _filePath;
    std::optional<Task<>> _save, _write;

    std::string StateText() const;
    void Apply(const std::optional<JsonValue::Map>& members);
    Task<> LoadLater();
    Task<> SaveUntilCurrent();
    void TellFailure();
    void SaveDelayed();
    void SaveWhatWaits();
    void ValueBaseOnBaseValueChanged(ScriptableValueBase* obj);

    static void Describe(TypeBuilder<ScriptableValueSaver>& type);
    friend TypeAccess;
};
