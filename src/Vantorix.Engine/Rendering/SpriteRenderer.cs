using System.Numerics;

namespace Vantorix.Engine;

public enum DrawMode
{
    Simple,

    /// <summary>Stretched to the size of the renderer, but the borders of the sprite keep their width.</summary>
    Sliced,

    /// <summary>Repeated to fill the size of the renderer.</summary>
    Tiled,
}

/// <summary>What a sprite shows to the left and right of the view, if the window is wider than the view.</summary>
public enum SideContent
{
    /// <summary>Nothing. The sprite ends at the edge of the view.</summary>
    None,

    /// <summary>The part of the sprite that lies there.</summary>
    OwnPart,

    /// <summary>A mirror image of the sprite, as if the edge of the view were a mirror.</summary>
    MirrorImage,
}

/// <summary>Draws a sprite, whose pivot lies at the object's position.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }
    public bool FlipX { get; set; }
    public bool FlipY { get; set; }

    public DrawMode DrawMode { get; set; }

    /// <summary>Size of a sliced or tiled sprite, in world units; 0 uses the sprite's own.</summary>
    public Vector2 Size { get; set; }

    /// <summary>Like <see cref="FlipX"/> and <see cref="FlipY"/>, only for sprites in their own size.</summary>
    public SideContent SideContent { get; set; }

    bool HasSpriteSize => DrawMode == DrawMode.Simple || Size == default;

    Vector2 DrawnSize => HasSpriteSize ? Sprite?.Size ?? default : Size;

    public override Bounds Bounds
    {
        get
        {
            Matrix3x2 matrix = Transform.Matrix;
            Vector2 size = DrawnSize;
            Vector2 pivotToCenter = size * (new Vector2(0.5f) - (Sprite?.Pivot ?? default));
            Vector2 center = Vector2.Transform(pivotToCenter, matrix);
            Vector2 halfSize = new(
                (MathF.Abs(matrix.M11) * size.X + MathF.Abs(matrix.M21) * size.Y) / 2,
                (MathF.Abs(matrix.M12) * size.X + MathF.Abs(matrix.M22) * size.Y) / 2
            );
            return new Bounds(center - halfSize, center + halfSize);
        }
    }

    protected override void AddQuads(DrawList list, Matrix3x2 view)
    {
        if (Sprite == null)
            return;
        Matrix3x2 matrix = Transform.Matrix * view;
        TextureRegion region = Graphics.GetRegion(Sprite, DrawMode == DrawMode.Simple ? Sprite.GetScale(matrix) : 1);
        Vector2 size = DrawnSize;
        Vector2 low = -size * Sprite.Pivot;
        Vector2 high = low + size;
        QuadPainter painter = new(list, SortKey, region, matrix, Color.Packed, Effects);
        if (HasSpriteSize)
        {
            painter.Add(low, high, Flip(region.TextureArea));
            list.Last.Flags |= SideFlag;
        }
        else if (DrawMode == DrawMode.Sliced)
        {
            painter.AddSliced(low, high, Sprite);
        }
        else
        {
            painter.AddTiled(low, high, Sprite);
        }
    }

    uint SideFlag =>
        SideContent switch
        {
            SideContent.OwnPart => Quad.DrawnOutside,
            SideContent.MirrorImage => Quad.MirroredOutside,
            _ => 0,
        };

    /// <summary>A flipped sprite has the opposite edges of its texture exchanged.</summary>
    Vector4 Flip(Vector4 texture)
    {
        if (FlipX)
            (texture.X, texture.Z) = (texture.Z, texture.X);
        if (FlipY)
            (texture.Y, texture.W) = (texture.W, texture.Y);
        return texture;
    }
}
