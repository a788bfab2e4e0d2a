#include "game/core/values/ScriptableValueSaver.h"
#include <algorithm>
#include <cmath>
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonWriter.h"
#include "engine/scene/tasks/OnWorker.h"
#include "game/core/values/ScriptableValue.h"

namespace {
void WriteValue(JsonWriter& writer, const ScriptableValueBase& asset) {
    engine::Value value = asset.GetValue();
    if (auto* truth = std::get_if<bool>(&value.content)) writer.Bool(*truth);
    else if (auto* text = std::get_if<std::string>(&value.content)) writer.Text(*text);
    else if (auto* object = std::get_if<Ref<Object>>(&value.content); object && *object) writer.Text((*object)->Text());
    else if (auto* number = std::get_if<double>(&value.content); !number) writer.Null();
    else if (&asset.GetValueType() == &TypeOf<float>()) writer.Float(static_cast<float>(*number));
    else writer.Integer(static_cast<int64_t>(*number));
}

// Nothing for lists and maps, which no asset takes.
std::optional<engine::Value> ReadValue(const JsonValue& member) {
    if (member.IsNull()) return engine::Value();
    if (auto* truth = member.As<bool>()) return engine::Value(*truth);
    if (auto* whole = member.As<int64_t>()) return engine::Value(*whole);
    if (auto* large = member.As<uint64_t>()) return engine::Value(*large);
    if (auto* number = member.As<double>()) return engine::Value(*number);
    if (auto* text = member.As<std::string>()) return engine::Value(*text);
    return std::nullopt;
}

Task<> WriteBeside(const std::string& path, const std::string& text) {
    auto write = [path, text] { Files::Replace(path, text); };
    return OnWorker(write);
}

using SavedValues = std::optional<JsonValue::Map>;

SavedValues ReadValues(const std::string& path) {
    if (!Files::FileExists(path)) return std::nullopt;
    JsonValue state = Json::Read<JsonValue>(Files::ReadText(path));
    auto* members = state.As<JsonValue::Map>();
    return members ? SavedValues(*members) : std::nullopt;
}

Task<SavedValues> ReadBeside(const std::string& path) {
    auto read = [path] { return ReadValues(path); };
    return OnWorker(read);
}
}

void ScriptableValueSaver::Start() {
    std::string folder = Files::Join(Files::Persistent(), _saveDirectory);
    _filePath = Files::Join(folder, _saveKey + ".json");
    LoadState();
    Files::CreateFolder(folder);
    for (const Entry& entry : _entries)
        if (entry.ValueBase)
            entry.ValueBase->BaseValueChanged.Add(this, &ScriptableValueSaver::ValueBaseOnBaseValueChanged);
}

void ScriptableValueSaver::OnDestroyed() {
    for (const Entry& entry : _entries)
        if (entry.ValueBase)
            entry.ValueBase->BaseValueChanged.Remove(this, &ScriptableValueSaver::ValueBaseOnBaseValueChanged);
    SaveWhatWaits();
}

// The phone may end a paused app without a word.
void ScriptableValueSaver::OnPause(bool paused) {
    if (paused) SaveWhatWaits();
}

void ScriptableValueSaver::SaveWhatWaits() {
    bool isDelayed = std::exchange(_savePending, false), isLate = std::exchange(_changedMeanwhile, false);
    if (isDelayed) CancelCalls(&ScriptableValueSaver::SaveDelayed);
    if (isDelayed || isLate) SaveState();
}

Ref<ScriptableValueBase> ScriptableValueSaver::TryGetValue(const std::string& key) const {
    auto entry = std::ranges::find(_entries, key, &Entry::SaveKey);
    return entry == _entries.end() ? nullptr : entry->ValueBase;
}

std::optional<JsonValue::Map> ScriptableValueSaver::LoadDictionary() const { return ReadValues(_filePath); }

void ScriptableValueSaver::LoadState() {
    if (_asyncLoad) {
        LoadLater();
        return;
    }
    try {
        Apply(LoadDictionary());
    } catch (...) {
        Log::Exception(_saveKey + ".json: " + TextOf(std::current_exception()), this);
    }
}

Task<> ScriptableValueSaver::LoadLater() {
    try {
        Task<SavedValues> read = ReadBeside(_filePath);
        SavedValues values = co_await read;
        if (IsAlive()) Apply(values);
    } catch (...) {
        Log::Exception(_saveKey + ".json: " + TextOf(std::current_exception()), this);
    }
}

void ScriptableValueSaver::Apply(const std::optional<JsonValue::Map>& members) {
    if (!members) return;
    _ignoreChange = true;
    for (auto& [key, member] : *members) {
        Ref<ScriptableValueBase> asset = TryGetValue(key);
        if (!asset) continue;
        Log::Try(
            [&] {  // a damaged value costs only itself
                std::optional<engine::Value> value = ReadValue(member);
                if (!value || !asset->TrySetValue(*value))
                    Log::Error("Failed to set " + asset->Text() + " to " + Json::Write(member), this);
            },
            this);
    }
    _ignoreChange = false;
}

void ScriptableValueSaver::ValueBaseOnBaseValueChanged(ScriptableValueBase*) {
    if (_ignoreChange) return;
    if (_delayedSave <= 0) return TrySaveAsync();
    if (!std::exchange(_savePending, true)) CallLater(&ScriptableValueSaver::SaveDelayed, _delayedSave);
}

void ScriptableValueSaver::SaveDelayed() {
    _savePending = false;
    TrySaveAsync();
}

void ScriptableValueSaver::TrySaveAsync() {
    _changedMeanwhile = true;
    if (!_save || _save->IsDone()) _save = SaveUntilCurrent();
}

Task<> ScriptableValueSaver::SaveUntilCurrent() {
    while (IsAlive() && std::exchange(_changedMeanwhile, false)) {
        try {
            _write = WriteBeside(_filePath, StateText());
            Task<> write = *_write;
            co_await write;
            _isFailureTold = false;
        } catch (...) {
            TellFailure();
        }
    }
}

void ScriptableValueSaver::SaveState() {
    if (_write) _write->Wait();  // or the older state might be written last
    try {
        Files::Replace(_filePath, StateText());
        _isFailureTold = false;
    } catch (...) {
        TellFailure();
    }
}

void ScriptableValueSaver::TellFailure() {
    if (!std::exchange(_isFailureTold, true)) Log::Exception(std::current_exception(), this);
}

std::string ScriptableValueSaver::StateText() const {
    std::vector<const Entry*> members;  // of equal keys the later value, in the place of the first
    for (const Entry& entry : _entries) {
        if (!entry.ValueBase) continue;
        auto same = std::ranges::find(members, entry.SaveKey, &Entry::SaveKey);
        if (same == members.end()) members.push_back(&entry);
        else *same = &entry;
    }
    JsonWriter writer;
    writer.BeginMap();
    for (const Entry* entry : members) {
        writer.Name(entry->SaveKey);
        WriteValue(writer, *entry->ValueBase);
    }
    writer.EndMap();
    return writer.text;
}

void ScriptableValueSaver::Entry::Describe(TypeBuilder<Entry>& type) {
    type.Name("Game", "ScriptableValueSaver+Entry");
    type.Field("SaveKey", &Entry::SaveKey);
    type.Field("ValueBase", &Entry::ValueBase);
}
template struct Registered<ScriptableValueSaver::Entry>;

void ScriptableValueSaver::Describe(TypeBuilder<ScriptableValueSaver>& type) {
    type.Name("Game", "ScriptableValueSaver");
    type.Base<Component>();
    type.Field("_saveKey", &ScriptableValueSaver::_saveKey);
    type.Field("_saveDirectory", &ScriptableValueSaver::_saveDirectory);
    type.Field("_delayedSave", &ScriptableValueSaver::_delayedSave);
    type.Field("_entries", &ScriptableValueSaver::_entries);
    type.Field("_asyncLoad", &ScriptableValueSaver::_asyncLoad);
    type.Method("SaveDelayed", &ScriptableValueSaver::SaveDelayed);
}
template struct Registered<ScriptableValueSaver>;
