#pragma once
#include "Engine/Draw/Brush.h"
#include "Gameplay/Pieces/PieceViewHandle.h"

class Template;

// Darkens the board and its surroundings, so that only the effects layer and the lit pieces stay bright.
class BoardDimmer : public Renderer
{
public:
    // Launches that run at the same time share one dimmer. None without a template.
    static Ref<BoardDimmer> Dim(const AssetRef<Template>& looks, SceneObject& board);
    void Open(Vector3 from);                   // the light comes back in a growing circle
    void End();                                // once for each Dim: the last one counts
    void Light(const PieceViewHandle& piece);  // until it is day again

    void Draw(Brush& brush) override;
    Bounds LocalExtent() const override { return Bounds::Around({}, {100, 100}); }  // units: more than is ever seen
    void Destroyed() override { PutPiecesBack(); }
    void Fields(FieldList& f) override;

private:
    void PutPiecesBack();  // into their own layers

    std::vector<PieceViewHandle> _lit;
    PictureRef _hole;
    float _radius = 0;
    int _holders = 1;                          // 0: it is ending
    float _openTime = 0.6f, _fadeTime = 0.2f;  // seconds
};

// Ends a dimming however the code that wanted it is left.
struct ScopedDimming
{
    Ref<BoardDimmer> Dimmer;
    ~ScopedDimming()
    {
        if (Dimmer) Dimmer->End();
    }
};
