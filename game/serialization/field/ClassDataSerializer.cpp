#include "game/serialization/field/ClassDataSerializer.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/IWriteHooks.h"
#include "game/serialization/field/CircularReferenceException.h"

/// How many records of one type may lie in one another.
static constexpr int MaxStack = 31, MaxStackWithHooks = 32;

class ClassDataSerializer::Open {
public:
    explicit Open(const ClassDataSerializer& self) : self(self) {
        if (!self.fields) throw std::logic_error(self.type.fullName + " not initialized!");
        if (!self.containsItself) return;
        if (self.type.hooks && self.openRecords >= MaxStackWithHooks)
            throw CircularReferenceException("Circular references are not suported!");
        if (!self.type.hooks && self.openRecords >= MaxStack)
            throw CircularReferenceException("The system does not support circular references!");
        ++self.openRecords;
    }
    Open(const Open&) = delete;
    ~Open() {
        if (self.containsItself) --self.openRecords;
    }

private:
    const ClassDataSerializer& self;
};

/// Whether a value of type `wanted` can lie in one of type `type`.
static bool Contains(const engine::Type& type, const engine::Type& wanted, std::vector<const engine::Type*>& seen) {
    for (const engine::Type* level = &type; level; level = level->base) {
        for (const engine::FieldInfo& field : level->fields) {
            const engine::Storage* storage = field.storage;
            while (storage->element) storage = storage->element;
            if (storage->kind != engine::Kind::Record) continue;
            if (storage->type == &wanted) return true;
            if (std::find(seen.begin(), seen.end(), storage->type) != seen.end()) continue;
            seen.push_back(storage->type);
            if (Contains(*storage->type, wanted, seen)) return true;
        }
    }
    return false;
}

void ClassDataSerializer::Initialize(USerializer& serializer) {
    fields.emplace(MakeFields(serializer));
    std::vector<const engine::Type*> seen;
    containsItself = Contains(type, type, seen);
}

void ClassDataSerializer::Write(const void* value, SerializerOutput& output, IReferenceWriter* references) const {
    Open open(*this);
    if (type.hooks) type.hooks(const_cast<void*>(value))->BeforeWrite();
    int64_t size = output.BeginSizeTrack();
    fields->Write(value, output, references);
    output.WriteSizeTrack(size);
}

void ClassDataSerializer::Read(void* value, SerializerInput& input, IReferenceReader* references) const {
    SerializerInput::Place end;
    if (!input.BeginReadSize(end)) return;
    Open open(*this);
    fields->Read(value, input, references);
    input.SetPosition(end);
    if (type.hooks) type.hooks(value)->AfterRead();
}
