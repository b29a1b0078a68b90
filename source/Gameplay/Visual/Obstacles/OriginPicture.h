#pragma once
#include "Engine/Draw/Sprite.h"

// On what comes out of a destroyed piece and goes on in its picture: a drill keeps its colour.
class OriginPicture : public Component
{
public:
    void Show(const PictureRef& picture)
    {
        for (const Ref<Sprite>& sprite : _shownOn) sprite->Shown = picture;
    }
    void Fields(FieldList& f) override { f.FIELDS(_shownOn); }

private:
    std::vector<Ref<Sprite>> _shownOn;
};
