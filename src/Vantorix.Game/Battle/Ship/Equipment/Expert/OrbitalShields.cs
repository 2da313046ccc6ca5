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
                root.Add<GuardRing>().radius = 1.15f;
                root.Add<MGSpinShield>().shields = [.. Enumerable.Range(0, MaxShields).Select(_ => Shield(root))];
                root.Add<MGEffectAttacher>();
            }
        );

    static GameObject Shield(GameObject ring)
    {
        GameObject shield = ShipLooks.AddChild(ring, "blocker_noOffset");
        shield.Tag = "shield";
        shield.Layer = Layers.Shield;
        shield.Add<CircleCollider>().Radius = 0.36f;
        SpriteRenderer look = ShipLooks.AddSprite(shield, "Look", "effects/shield-hex", 14, additive: true);
        look.Color = Color.Hex("#FFC86AE0");
        look.Transform.LocalScale = new Vector2(0.75f / look.Sprite!.Size.X);
        return shield;
    }

    public static void Activate(Transform ship, int count)
    {
        MGSpinShield ring = GameObject.FindFirst<MGSpinShield>() ?? Pools.Spawn<MGSpinShield>(Template, ship.Position);
        ring.GameObject.Get<MGEffectAttacher>()!.target = ship;
        ring.SetNumShields(count);
    }

    public static void Stop() => Pools.Despawn(GameObject.FindFirst<MGSpinShield>()?.GameObject);
}
