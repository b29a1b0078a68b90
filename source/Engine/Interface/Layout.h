#pragma once
#include "Engine/Data/Names.h"
#include "Engine/Draw/Text.h"
#include "Engine/Interface/Rectangle.h"

const NameTable& NamesOf(Direction);

struct Padding
{
    float Left = 0, Right = 0, Top = 0, Bottom = 0;
    bool operator==(const Padding&) const = default;
    void Fields(auto& f) { f("Left", Left)("Right", Right)("Top", Top)("Bottom", Bottom); }
};

// Puts its shown children in order, once a frame after something changed.
class LayoutGroup : public Component
{
public:
    Padding Edges;
    Alignment Align = Alignment::TopLeft;  // of the children in the group

    void Refresh();                                   // after code has changed its settings
    virtual float Wanted(Direction along) const = 0;  // what its children take, edges included
    virtual void Arrange(Direction along) = 0;

    void OnEnabled() override { Refresh(); }
    void Fields(FieldList& f) override;

protected:
    std::vector<Rectangle*> Items() const;  // shown, and not told to keep out
    float EdgesAlong(Direction along) const;
    float Start(Direction along, float taken) const;  // where the first one begins, from the upper left
};

// One after another. Children that know what they need (texts, groups, layout items) get it,
// the others keep their size.
class StackLayout : public LayoutGroup
{
public:
    float Spacing = 0;
    bool Reversed = false;  // the last child comes first
    bool Stretch = false;   // children are as thick as the group
    bool Share = false;     // children share the room that is left

    float Wanted(Direction along) const override;
    void Arrange(Direction along) override;
    void Fields(FieldList& f) override;

protected:
    explicit StackLayout(Direction axis) : _axis(axis) {}

private:
    const Direction _axis;
};

class RowLayout : public StackLayout
{
public:
    RowLayout() : StackLayout(Direction::Horizontal) {}
};
class ColumnLayout : public StackLayout
{
public:
    ColumnLayout() : StackLayout(Direction::Vertical) {}
};

enum class GridCorner : uint8_t { UpperLeft, UpperRight, LowerLeft, LowerRight };
const NameTable& NamesOf(GridCorner);

class GridLayout : public LayoutGroup
{
public:
    Vector2 CellSize{100, 100}, Spacing;
    GridCorner StartCorner = GridCorner::UpperLeft;
    Direction StartAxis = Direction::Horizontal;  // Horizontal: row by row
    int Columns = 0, Rows = 0;                    // one of them, to fix its number; else as many columns as fit

    float Wanted(Direction along) const override;
    void Arrange(Direction along) override;
    void Fields(FieldList& f) override;

private:
    int ColumnsFor(int items) const;
    int RowsFor(int items) const;
};

// The sizes that a child asks of its layout group. A negative value asks for nothing.
class LayoutItem : public Component
{
public:
    bool Ignored = false;  // it stays where it is put
    Vector2 Wanted{-1, -1}, Least{-1, -1};
    Vector2 Share;  // of the room that is left; 1 each is an equal part

    void Refresh();
    void OnEnabled() override { Refresh(); }
    void Fields(FieldList& f) override;
};

class Canvas;

// Gives its rectangle the size that its text or its layout group needs.
class FitToContent : public Component
{
public:
    bool Width = true, Height = true;

    void OnEnabled() override;
    void Fields(FieldList& f) override;
};

// Lays out at once, with all around whose size depends on it: sizes and places are right when this returns.
void Rebuild(Rectangle& rectangle);
void Rebuild(LayoutGroup* group);  // nothing for a missing group

// Knows what changed since the last frame and lays out only that.
class Layout : public Object
{
public:
    explicit Layout(FrameLoop& loop);
    void Add(Canvas& canvas);               // follows the screen from now on
    void Touch(Rectangle& changed);         // its size, children or content have changed
    void Watch(Text& text, Rectangle& at);  // texts change without telling
    void Run();

    bool IsRightToLeft() const { return _isRightToLeft; }
    void SetRightToLeft(bool rightToLeft);  // turns the rectangles that mirror, on every canvas

private:
    struct Watched
    {
        Ref<Rectangle> At;
        Ref<Text> Shown;
        std::string Value;
        float Size;
        const Font* Face;
    };
    void LookAtTexts();
    static void Arrange(Rectangle& rectangle, Direction along);

    std::vector<Ref<Canvas>> _canvases;
    std::vector<Ref<Rectangle>> _touched;
    std::vector<Watched> _texts;
    bool _isRightToLeft = false;
};
