/*
 * Draws the bullets of PatternField as quads, with one brush per look so that regions and sizes
 * are not looked up for each bullet. EnsureExists creates the component, which registers itself
 * with Graphics while it is enabled. Draw then goes through the bullets, skips those that have
 * ended, have an object or are out of view, and adds a halo and a sprite for each of the others.
 * Muzzle flashes arrive through AddMuzzleFlash when a bullet is launched, and are drawn last.
 * Destroying the component also clears the field.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vantorix.Game;

/// <summary>Draws all pattern bullets that are only sprites, with their glow below them.</summary>
public sealed class PatternBulletRenderer : Component, IDrawable
{
    /// <summary>Distance outside the view within which bullets are drawn, as their sprites may reach into it.</summary>
    const float ViewMargin = 0.5f;

    /// <summary>
    /// The lower order keeps halos beneath the sprites of all bullets, although Draw adds the two
    /// kinds alternately.
    /// </summary>
    static readonly ulong HaloKey = SortingLayers.CreateSortKey(SortingLayers.IndexOf("EnemyBullets"), -1);
    static readonly ulong BulletKey = SortingLayers.CreateSortKey(SortingLayers.IndexOf("EnemyBullets"), 0);
    static PatternBulletRenderer? current;

    /// <summary>What it takes to draw the bullets of one look.</summary>
    readonly record struct Brush(
        TextureRegion Region,
        Vector2 HalfSize,
        TextureRegion HaloRegion,
        float HaloRadius,
        uint HaloTint
    );

    readonly MuzzleFlashes flashes = new();

    /// <summary>The brushes by the index of their look, created when the first bullet in a frame needs them.</summary>
    Brush[] brushes = [];

    int IDrawable.DrawableIndex { get; set; }

    internal static void EnsureExists()
    {
        // The field keeps its reference after the component is destroyed, so a null check would
        // not be enough here.
        if (!current.Exists())
            current = new GameObject("Pattern bullets").Add<PatternBulletRenderer>();
    }

    internal static void AddMuzzleFlash(in Bullet bullet) => current?.flashes.Add(bullet);

    protected override void OnEnable() => Graphics.Add(this);

    protected override void OnDisable() => Graphics.Remove(this);

    protected override void OnDestroy() => PatternField.Clear();

    void IDrawable.Draw(DrawList list)
    {
        Matrix3x2 view = Camera.FrameViewMatrix;
        float deltaTime = PatternClock.DeltaTime;
        // Sprites may get new textures between frames, so the brushes are only valid for this one.
        if (brushes.Length != BulletLooks.All.Count)
            brushes = new Brush[BulletLooks.All.Count];
        // Empties each brush, so that IsReady is false until the first visible bullet of that look
        // fills it again.
        Array.Clear(brushes);
        foreach (ref readonly Bullet bullet in PatternField.Bullets)
        {
            // Ended bullets stay in the array until the next pass of PatternField removes them.
            if (!bullet.IsFlyingSprite)
                continue;
            Vector2 center = Vector2.Transform(bullet.Position, view);
            if (!IsInView(center))
                continue;
            ref Brush brush = ref brushes[bullet.LookIndex];
            bool isCreated = brush.Region.IsReady;
            if (!isCreated)
                brush = CreateBrush(BulletLooks.All[bullet.LookIndex]);
            // The distance covered in one frame: at speed 6 and 0.02 seconds, 0.12 units along the
            // flight direction.
            Vector2 motion = bullet.Direction * (bullet.Speed * deltaTime);
            if (brush.HaloRadius > 0)
                DrawHalo(list, brush, center, bullet.Scale, motion);
            // The length of the up vector carries the bullet's scale into both axes of the quad.
            DrawSprite(list, brush, center, GetUpDirection(bullet) * bullet.Scale, motion);
        }
        flashes.Draw(list, HaloKey, view);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static bool IsInView(Vector2 center) =>
        MathF.Abs(center.X) <= Camera.ViewHalfWidth + ViewMargin
        && MathF.Abs(center.Y) <= Camera.ViewHalfHeight + ViewMargin;

    /// <summary>Returns the direction to the top of the bullet's sprite.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector2 GetUpDirection(in Bullet bullet)
    {
        Vector2 up = bullet.Direction;
        if (bullet.SpriteAngle == 0)
            return up;
        (float sin, float cos) = MathF.SinCos(bullet.SpriteAngle * Angles.RadiansPerDegree);
        // Turns counter-clockwise, like headings: (0, 1) turned by 90 degrees becomes (-1, 0).
        return new Vector2(up.X * cos - up.Y * sin, up.X * sin + up.Y * cos);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void DrawHalo(DrawList list, in Brush brush, Vector2 center, float scale, Vector2 motion)
    {
        ref Quad halo = ref list.Add(HaloKey, brush.HaloRegion.Page);
        halo.Center = center;
        halo.AxisY = new Vector2(0, brush.HaloRadius * scale);
        halo.AxisX = new Vector2(brush.HaloRadius * scale, 0);
        halo.TextureArea = brush.HaloRegion.TextureArea;
        halo.Tint = brush.HaloTint;
        halo.Motion = motion;
        halo.Flags = Quad.Additive;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void DrawSprite(DrawList list, in Brush brush, Vector2 center, Vector2 up, Vector2 motion)
    {
        ref Quad quad = ref list.Add(BulletKey, brush.Region.Page);
        quad.Center = center;
        quad.AxisY = up * brush.HalfSize.Y;
        // The up vector turned a quarter clockwise, so (0, 1) gives (1, 0). Each axis reaches from
        // the centre to an edge, hence the half sizes.
        quad.AxisX = new Vector2(up.Y, -up.X) * brush.HalfSize.X;
        quad.TextureArea = brush.Region.TextureArea;
        quad.Tint = uint.MaxValue;
        quad.Motion = motion;
    }

    static Brush CreateBrush(BulletLook look)
    {
        Sprite sprite = look.LoadedSprite;
        // Without a halo the region stays empty. The radius is then 0 too, which makes Draw skip
        // the halo. A width of 2 on a sprite 0.5 units wide gives a radius of 0.5.
        TextureRegion halo = look.HaloWidth > 0 ? Graphics.GetRegion(Sprite.Load("effects/glow")) : default;
        return new Brush(
            Graphics.GetRegion(sprite),
            sprite.Size / 2,
            halo,
            look.HaloWidth * sprite.Size.X / 2,
            look.Light.Packed
        );
    }
}
