#pragma once
#include "Engine/Draw/Pictures/Picture.h"
#include "Engine/Motion/Ease.h"
#include "Engine/Motion/Fields.h"
#include <map>

// A figure of pictures on jointed bones, with named clips and skins: an asset.
//
// Keys count from the figure's set-up: places and turns are added to it, scales and colours multiplied with it.
struct SkeletonData
{
    struct Bone
    {
        std::string Name, Parent;  // a parent stands before its children; none: the object itself
        Vector2 Place, Scale{1, 1};
        float Turn = 0;  // degrees
        int Under = -1;  // place of the parent
        void Fields(FieldList& f);
    };
    struct Slot  // drawn in this order
    {
        std::string Name, Bone, Attachment;  // the attachment's picture is shown
        Vector2 Place, Size{1, 1};           // on its bone, in units
        float Turn = 0;
        Colour Tint;
        bool IsVisible = true;
        bool Endless = false;  // goes on to both edges of the screen, however wide: see PictureStyle
        int On = -1;
        void Fields(FieldList& f);
    };
    enum class Kind : uint8_t { Place, Turn, Scale, Tint, Attachment };
    struct Key
    {
        double Time = 0;
        Vector2 Value;  // a turn is its X
        Colour Tint;
        std::string Attachment;
        Ease Curve = InOutSine;  // on the way to the next key
        void Fields(FieldList& f);
    };
    struct Track
    {
        std::string Of;  // a bone, or a slot for tints and attachments
        Kind What = Kind::Turn;
        std::vector<Key> Keys;  // in order of time
        int Place = -1;         // of the bone or slot
        void Fields(FieldList& f);
    };
    struct Clip
    {
        double Length = 1;  // seconds
        std::vector<Track> Tracks;
        void Fields(FieldList& f);
    };

    std::vector<Bone> Bones;
    std::vector<Slot> Slots;
    std::map<std::string, PictureRef> Attachments;
    std::map<std::string, std::map<std::string, std::string>> Skins;  // attachments by slot
    std::map<std::string, Clip> Clips;
    Vector2 Size{1, 1};  // room it takes around its object, in units

    void Fields(FieldList& f);
    void Loaded();  // joins the names; throws when one is wrong
};
const NameTable& NamesOf(SkeletonData::Kind);
