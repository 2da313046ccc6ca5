namespace Vantorix.Game;

/// <summary>The ship of the roguelite mode. It grows with its class.</summary>
public sealed class ShipTransformController : Component
{
    /// <summary>By class.</summary>
    static readonly string[] Hulls =
        ["class-h", "class-g", "class-f", "class-e", "class-d", "class-c", "class-b", "class-a", "class-s", "class-ss", "class-ssr"];

    const float IntroSeconds = 0.6f;

    static ShipTransformController? instance;

    public static ShipTransformController? Instance => instance.IsAlive() ? instance : null;

    SpriteRenderer hull = null!;

    public static Sprite HullOf(ShipStatsManager.SHIP_CLASS shipClass) => Sprite.Load("ships/" + Hulls[Math.Clamp((int)shipClass, 0, Hulls.Length - 1)]);

    /// <summary>Gives the ship of a battle this body instead of its own fourteen.</summary>
    public static void Dress(Player ship)
    {
        GameObject body = ShipLooks.Child(ship.GameObject, "UniverseXShip");
        body.SetActive(false);
        ShipTransformController model = instance = body.Add<ShipTransformController>();
        GameObject leaning = ShipLooks.Child(body, "Leaning");
        leaning.Add<ShipBanking>();
        ShipLooks.AddFlame(leaning, new Vector2(0, -0.42f), 0.55f, null);
        model.hull = ShipLooks.Picture(leaning, "Hull", "ships/class-h", 0);
        model.SetShipClass(ShipStatsManager.Instance.ShipClass);
        ship.UniverseXShip = body;
    }

    public void SetShipClass(ShipStatsManager.SHIP_CLASS shipClass)
    {
        hull.Sprite = HullOf(shipClass);
        Transform.LocalScale = new Vector2(0.95f - 0.01f * (int)shipClass);
    }

    public void PlayIntro()
    {
        Vector2 size = Transform.LocalScale;
        Transform.LocalScale = size * 0.2f;
        Transform.TweenScale(size, IntroSeconds).Ease(Ease.OutBack);
    }
}
