#pragma once
#include <string>
#include <vector>
#include "engine/core/math/Color.h"
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickSpawner;
class ZDEInstantiateParticleSystem;

/// A lectern that conjures the staff of the spell book that is laid on it. Books are known by the text of their
/// `ZDEDataHolder`. The book's state machine is sent "event1", the new staff's "G_Event1".
class ZDCWizardSecretStaffProcedure : public ZDBehaviour {
public:
    enum class BookNames : int32_t {
        bookwhite_secretRoom,
        bookred_secretRoom,
        bookgreen_secretRoom,
        bookblue_secretRoom
    };
    struct BookNamesSpawner {
        BookNames book{};
        Ref<ZDClickSpawner> clickSpawner;
        Ref<Sprite> bookSprite;

        static void Describe(TypeBuilder<BookNamesSpawner>& type);
    };

    std::vector<BookNamesSpawner> bookNameSpawner;
    Ref<ZDEInstantiateParticleSystem> psInst;
    std::vector<Ref<ZDDraggableObject>> books;  // stored only
    float delayTime = 0;                        // from the effect to the staff
    Ref<AudioClip> spellBook, delaySound;
    Ref<ZDSocket> bookSocket;
    RSceneObject bookRed, bookWhite, bookBlue, bookGreen;  // stored only
    Ref<SpriteRenderer> bookShadow;                        // shows the held book
    std::string bookName;                                  // stored only
    bool owesStaff = false;  // tells a spell that a restart cut off from one whose book was just left lying

    bool CheckBook(std::string_view text) const { return EntryOf(text); }
    Ref<ZDClickSpawner> GetCorrectSpawner(std::string_view text) const;
    Ref<Sprite> GetSpriteForBook(std::string_view text) const;
    static Color GetColorForSprite(std::string_view text);
    void ChangeParticleColor(std::string_view text);

protected:
    void Start() override;
    void Update() override;

private:
    Kit::Voice ac;

    const BookNamesSpawner* EntryOf(std::string_view text) const;
    void BookSocket_OnReceivedObject(Object* socket, ZDDraggableObject* draggable);
    void BookSocket_OnRemovedObject(Object* socket, ZDDraggableObject* draggable);
    Routine SpawnStaff(std::string text);

    static void Describe(TypeBuilder<ZDCWizardSecretStaffProcedure>& type);
    friend TypeAccess;
};
