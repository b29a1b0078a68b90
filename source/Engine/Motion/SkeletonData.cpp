#include "Engine/Motion/SkeletonData.h"
#include "Engine/Data/Assets.h"
#include "Engine/Data/EnumTable.h"

const NameTable& NamesOf(SkeletonData::Kind) { return EnumTable<SkeletonData::Kind>(); }

void SkeletonData::Bone::Fields(FieldList& f) { f.FIELDS(Name, Parent, Place, Scale, Turn); }

void SkeletonData::Slot::Fields(FieldList& f)
{
    f.FIELDS(Name, Bone, Attachment, Place, Size, Turn, Tint, IsVisible, Endless);
}

void SkeletonData::Key::Fields(FieldList& f) { f.FIELDS(Time, Value, Tint, Attachment, Curve); }
void SkeletonData::Track::Fields(FieldList& f) { f.FIELDS(Of, What, Keys); }
void SkeletonData::Clip::Fields(FieldList& f) { f.FIELDS(Length, Tracks); }

void SkeletonData::Fields(FieldList& f) { f.FIELDS(Bones, Slots, Attachments, Skins, Clips, Size); }

void SkeletonData::Loaded()
{
    auto place = [](const auto& list, const std::string& name, size_t below) {
        for (size_t i = 0; i < below; ++i)
            if (list[i].Name == name) return int(i);
        throw BadData("the skeleton has no " + name + " there");
    };
    for (size_t i = 0; i < Bones.size(); ++i)
        if (!Bones[i].Parent.empty()) Bones[i].Under = place(Bones, Bones[i].Parent, i);
    for (Slot& slot : Slots)
        if (!slot.Bone.empty()) slot.On = place(Bones, slot.Bone, Bones.size());
    for (auto& [name, clip] : Clips)
        for (Track& track : clip.Tracks)
            track.Place =
                track.What >= Kind::Tint ? place(Slots, track.Of, Slots.size()) : place(Bones, track.Of, Bones.size());
    for (auto& [name, skin] : Skins)
        for (auto& [slot, attachment] : skin) place(Slots, slot, Slots.size());
}
