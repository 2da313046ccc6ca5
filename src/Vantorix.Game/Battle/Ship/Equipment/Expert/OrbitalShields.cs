/*
 * Builds a ring of shields that follows the ship, and switches single shields on or off. GuardRing
 * moves the children of the root, while ShieldRing only decides which of them are active. Activate
 * reuses the ring it finds or spawns one, so calling it again changes the count of the same ring.
 */
namespace Vantorix.Game;

/// <summary>Small shields that orbit the ship and block bullets.</summary>
static class OrbitalShields
{
    const string Template = "SpinShield";
    const int MaxShields = 4;

    public static void Register() =>
        Templates.Register(
            Template,
            static root =>
            {
                root.Add<GuardRing>().Radius = 1.15f;
                // All four are created up front, so a new count only has to toggle them.
                root.Add<ShieldRing>().Shields = [.. Enumerable.Range(0, MaxShields).Select(_ => AddShield(root))];
                root.Add<FollowingEffect>();
            }
        );

    static GameObject AddShield(GameObject ring)
    {
        GameObject shield = ShipLooks.AddChild(ring, EnemyBullet.SmallShieldName);
        shield.Tag = ContactTags.ShipShield;
        shield.Layer = CollisionLayers.Shield;
        shield.Add<CircleCollider>().Radius = 0.36f;
        SpriteRenderer look = ShipLooks.AddSprite(shield, "Look", "effects/shield-hex", 14, additive: true);
        look.Color = Color.FromHex("#FFC86AE0");
        // Makes the picture 0.75 units wide, just over the collider's diameter of 0.72.
        look.Transform.LocalScale = new Vector2(0.75f / look.Sprite!.Size.X);
        return shield;
    }

    public static void Activate(Transform ship, int count)
    {
        ShieldRing ring = GameObject.FindFirst<ShieldRing>() ?? Pools.Spawn<ShieldRing>(Template, ship.Position);
        ring.GameObject.Get<FollowingEffect>()!.Target = ship;
        ring.SetShieldCount(count);
    }

    public static void Stop() => Pools.Despawn(GameObject.FindFirst<ShieldRing>()?.GameObject);
}

/// <summary>The ring of shields, of which only the given number is shown.</summary>
public class ShieldRing : Component
{
    public GameObject[] Shields = [];

    public void SetShieldCount(int count)
    {
        // A count of 2 shows shields 0 and 1 and hides the others. Zero or less hides all, and a
        // count above the length shows all.
        for (int i = 0; i < Shields.Length; i++)
            Shields[i].SetActive(i < count);
    }
}
