using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Text in the world, such as the damage number above an enemy. Sizes are in UI units, 100 of which are a world unit.
/// </summary>
public sealed class WorldText : Renderer
{
    readonly TextBlock block = new() { Wraps = false };
    string value = "";

    /// <summary>Whether the text must be laid out again.</summary>
    bool mustLayOut = true;

    public string Value
    {
        get => value;
        set
        {
            value ??= "";
            mustLayOut |= this.value != value;
            this.value = value;
        }
    }

    public float FontSize
    {
        get => block.Size;
        set => mustLayOut |= block.Change(ref block.Size, value);
    }
    public FontWeight FontWeight
    {
        get => block.Weight;
        set => mustLayOut |= block.Change(ref block.Weight, value);
    }

    /// <summary>The point of the text that lies at the object's position.</summary>
    public Alignment Alignment
    {
        get => block.Alignment;
        set => mustLayOut |= block.Change(ref block.Alignment, value);
    }

    public Color? Outline { get; set; }
    public float OutlineWidth { get; set; } = 2.5f;

    public override Bounds Bounds
    {
        get
        {
            LayOut();
            Vector2 layoutSize = new(block.Layout.Width, block.Layout.Height);
            Vector2 size = layoutSize / Camera.PixelsPerUnit * Vector2.Abs(Transform.WorldScale);
            // Depending on the anchor, the text can lie on any side of the position.
            return Bounds.Around(Transform.Position, size * 2);
        }
    }

    /// <summary>The X positions of the left and the right edge of the text, in world units.</summary>
    public (float Left, float Right) HorizontalEdges
    {
        get
        {
            LayOut();
            float scale = Transform.WorldScale.X / Camera.PixelsPerUnit;
            float left = Transform.Position.X + block.Layout.Left * scale;
            return (left, left + block.Layout.Width * scale);
        }
    }

    void LayOut()
    {
        if (!mustLayOut && block.IsLaidOutWith(Text.Fonts))
            return;
        block.LayOut(value, default, Text.Fonts);
        mustLayOut = false;
    }

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (value.Length == 0)
            return;
        LayOut();
        UIDrawState state = new()
        {
            DrawList = list,
            SortKey = SortKey,
            View = view,
            Clip = Quad.Unclipped,
            Tint = Color.White,
            Grey = Effects.Grey,
        };
        Matrix3x2 world = Matrix3x2.CreateScale(1 / Camera.PixelsPerUnit) * Transform.Matrix;
        TextPainter painter = new(state, world, block.Offset, block, Text.Fonts);
        if (Outline is { } outline)
            painter.DrawInOneColor(outline.WithAlpha(outline.A * Color.A), OutlineWidth);
        painter.DrawLetters(Color, bottomColor: null);
    }
}
