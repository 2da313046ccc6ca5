using System.Numerics;

namespace Vantorix.Game;

/// <summary>Muzzle flashes in the colour of the bullets fired.</summary>
sealed class MuzzleFlashes
{
    const float FlashSeconds = 0.12f;
    const float Reach = 0.7f;

    /// <summary>
    /// Bullets that start within this distance and this many seconds of each other count as one shot.
    /// </summary>
    const float SameGunDistance = 0.35f;
    const float SameShotSeconds = 0.05f;

    readonly record struct Flash(Vector2 At, Vector2 Ahead, double Since, Color Light);

    readonly Flash[] recentFlashes = new Flash[48];
    int lastIndex;

    /// <summary>Adds a flash for a bullet, unless it is only a puff of an element.</summary>
    public void Add(in Bullet bullet)
    {
        BulletLook look = BulletLooks.List[bullet.Look];
        if (look.Element != ElementType.None)
            return;
        for (int i = 0; i < recentFlashes.Length; i++)
        {
            ref readonly Flash earlier = ref recentFlashes[
                (lastIndex + recentFlashes.Length - i) % recentFlashes.Length
            ];
            if (Time.Now - earlier.Since > SameShotSeconds)
                break;
            if (Vector2.DistanceSquared(earlier.At, bullet.Position) < SameGunDistance * SameGunDistance)
                return;
        }
        lastIndex = (lastIndex + 1) % recentFlashes.Length;
        recentFlashes[lastIndex] = new Flash(bullet.Position, bullet.Direction, Time.Now, look.Light);
    }

    public void Draw(DrawList list, ulong key, Matrix3x2 view)
    {
        TextureRegion glow = Graphics.RegionOf(Sprite.Load("effects/glow"));
        TextureRegion star = Graphics.RegionOf(Sprite.Load("effects/muzzle"));
        foreach (Flash flash in recentFlashes)
        {
            float age = (float)(Time.Now - flash.Since) / FlashSeconds;
            if (age >= 1)
                continue;
            Vector2 center = Vector2.Transform(flash.At, view);
            Vector2 ahead = flash.Ahead * Reach;
            uint tint = flash.Light.WithAlpha(1 - age).Packed;
            Add(list, key, glow, center, ahead, tint);
            // The star flies ahead of the glow, and grows until the flash ends.
            Add(list, key, star, center + ahead * 0.3f, ahead * (0.45f + 0.2f * age), tint);
        }
    }

    static void Add(DrawList list, ulong key, in TextureRegion region, Vector2 center, Vector2 up, uint tint)
    {
        ref Quad quad = ref list.Add(key, region.Page);
        quad.Center = center;
        quad.AxisY = up;
        quad.AxisX = new Vector2(up.Y, -up.X);
        quad.Texture = region.Texture;
        quad.Tint = tint;
        quad.Flags = PatternBulletRenderer.AdditiveFlag;
    }
}
