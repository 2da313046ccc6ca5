using System.Numerics;

namespace Vantorix.Game;

/// <summary>Muzzle flashes in the colour of the bullets fired.</summary>
sealed class MuzzleFlashes
{
    const float FlashSeconds = 0.12f;
    const float Reach = 0.7f;

    // Bullets that start so near to each other, and so soon after each other, count as one shot.
    const float SameGunDistance = 0.35f;
    const float SameShotSeconds = 0.05f;

    readonly record struct Flash(Vector2 Position, Vector2 Direction, double StartTime, Color Light);

    /// <summary>The latest flashes. When the array is full, new ones overwrite the oldest.</summary>
    readonly Flash[] recentFlashes = new Flash[48];
    int lastIndex;

    /// <summary>Adds a flash for a bullet, unless it is only a puff of an element.</summary>
    public void Add(in Bullet bullet)
    {
        BulletLook look = BulletLooks.All[bullet.LookIndex];
        if (look.Element != ElementType.None)
            return;
        if (HasFlashNear(bullet.Position))
            return;
        lastIndex = (lastIndex + 1) % recentFlashes.Length;
        recentFlashes[lastIndex] = new Flash(bullet.Position, bullet.Direction, Time.Now, look.Light);
    }

    /// <summary>Whether another bullet of the same shot already has a flash.</summary>
    bool HasFlashNear(Vector2 position)
    {
        // From the latest flash to the oldest.
        for (int age = 0; age < recentFlashes.Length; age++)
        {
            int index = (lastIndex + recentFlashes.Length - age) % recentFlashes.Length;
            ref readonly Flash earlier = ref recentFlashes[index];
            if (Time.Now - earlier.StartTime > SameShotSeconds)
                return false;
            if (Vector2.DistanceSquared(earlier.Position, position) < SameGunDistance * SameGunDistance)
                return true;
        }
        return false;
    }

    public void Draw(DrawList list, ulong key, Matrix3x2 view)
    {
        TextureRegion glow = Graphics.GetRegion(Sprite.Load("effects/glow"));
        TextureRegion star = Graphics.GetRegion(Sprite.Load("effects/muzzle"));
        foreach (Flash flash in recentFlashes)
        {
            // From 0 at the start of the flash to 1 at its end.
            float progress = (float)(Time.Now - flash.StartTime) / FlashSeconds;
            if (progress >= 1)
                continue;
            Vector2 center = Vector2.Transform(flash.Position, view);
            Vector2 ahead = flash.Direction * Reach;
            uint tint = flash.Light.WithAlpha(1 - progress).Packed;
            DrawSprite(list, key, glow, center, ahead, tint);
            // The star is in front of the glow, and grows until the flash ends.
            DrawSprite(list, key, star, center + ahead * 0.3f, ahead * (0.45f + 0.2f * progress), tint);
        }
    }

    /// <param name="up">
    /// Points from the centre to the top edge of the sprite, and so defines its size and rotation.
    /// </param>
    static void DrawSprite(DrawList list, ulong key, in TextureRegion region, Vector2 center, Vector2 up, uint tint)
    {
        ref Quad quad = ref list.Add(key, region.Page);
        quad.Center = center;
        quad.AxisY = up;
        quad.AxisX = new Vector2(up.Y, -up.X);
        quad.TextureArea = region.TextureArea;
        quad.Tint = tint;
        quad.Flags = Quad.Additive;
    }
}
