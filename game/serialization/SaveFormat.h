#pragma once
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>
#include "game/core/Engine.h"
#include "game/serialization/SharingSerializationHelper.h"

class FieldsSerializer;

/// The names and numbers that this program's saves consist of, to compare with those noted in format.txt.
/// Its answers are mistakes, one sentence each.
class SaveFormat {
public:
    explicit SaveFormat(std::string_view onlyModule = {});  // empty: all

    /// Described fields of saved classes that no save would hold.
    std::vector<std::string> UnsavedFields() const { return {unsaved.begin(), unsaved.end()}; }

    std::vector<std::string> Lost(std::string_view noted) const;      // what saves hold and nothing reads any more
    std::vector<std::string> NotNoted(std::string_view noted) const;  // what is new, and so not guarded yet

    enum class LostWords { Keep, GiveUp };
    std::string Note(std::string_view noted, LostWords lost) const;  // the new text of the file

private:
    using Words = std::set<std::string>;
    using Lines = std::map<std::string, Words>;  // by module and full name

    SharingSerializationHelper tools;
    Lines declared;  // what each type adds to its base: the file holds these
    Lines readable;  // what it can read: that of its bases and former names too
    std::set<const Type*> added, checked;
    std::set<std::string> unsaved;

    static Lines Parse(std::string_view text);
    bool IsReadable(const std::string& type, const std::string& word) const;
    const FieldsSerializer* FieldsOf(const Type& type);
    void Add(const Type& type);
    void AddNumbers(const Type& type, const FieldsSerializer& fields);
    std::string KindOf(const Storage& storage);
    void CheckFields(const Type& type);
};
