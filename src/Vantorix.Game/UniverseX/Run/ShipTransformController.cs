/*
 * Builds the player's hull from layered sprites and animates it by moving each part from an offset
 * to its final place. ReplaceShipLook creates the objects and sets the class, Wake makes one
 * renderer per entry of Parts, and SetShipClass picks which are visible and in which palette.
 * PlayAnim only resets unfoldTime and recoil; Update advances these two values, and Place turns
 * them into positions. Parts and pictures share their indices, so the order of Parts decides both
 * the layering and the order of unfolding.
 */
using static Vantorix.Game.ShipStatsManager;

namespace Vantorix.Game;

/// <summary>
/// The ship of the roguelite mode. Each class adds parts to it. The parts unfold when the ship appears, and its guns
/// recoil when it fires.
/// </summary>
public sealed class ShipTransformController : Component
{
    public enum ANIM
    {
        INTRO,
        IDLE,
        FIRE,
    }

    /// <param name="From">The lowest class that has the part.</param>
    /// <param name="X">Offset while the ship is folded, relative to the part's final position.</param>
    sealed record Part(string Picture, SHIP_CLASS From, float X = 0, float Y = 0, bool IsGun = false);

    /// <summary>From the bottom layer to the top one.</summary>
    static readonly Part[] Parts =
    [
        new("armor-2", SHIP_CLASS.SSS, 0, -0.4f),
        new("shield", SHIP_CLASS.S, 0, 0.35f),
        new("left-missile", SHIP_CLASS.A, 0.2f, -0.1f),
        new("right-missile", SHIP_CLASS.A, -0.2f, -0.1f),
        new("center-tube", SHIP_CLASS.H, 0, 0.15f),
        new("left-wing-1", SHIP_CLASS.H, 0.35f, 0.05f),
        new("right-wing-1", SHIP_CLASS.H, -0.35f, 0.05f),
        new("left-wing-2", SHIP_CLASS.H, 0.25f),
        new("right-wing-2", SHIP_CLASS.H, -0.25f),
        new("gun", SHIP_CLASS.E, 0, -0.2f, IsGun: true),
        new("left-wing-3", SHIP_CLASS.C, 0.15f, -0.1f),
        new("right-wing-3", SHIP_CLASS.C, -0.15f, -0.1f),
        new("left-tube", SHIP_CLASS.B, 0.15f, 0.1f),
        new("right-tube", SHIP_CLASS.B, -0.15f, 0.1f),
        new("left-core", SHIP_CLASS.D, 0.25f),
        new("right-core", SHIP_CLASS.D, -0.25f),
        new("gun-2", SHIP_CLASS.SS, 0, -0.3f, IsGun: true),
        new("left-gun", SHIP_CLASS.SSR, 0, -0.3f, IsGun: true),
        new("right-gun", SHIP_CLASS.SSR, 0, -0.3f, IsGun: true),
        new("center-core", SHIP_CLASS.H),
        new("gun-1", SHIP_CLASS.E, 0, -0.2f, IsGun: true),
        new("armor-1", SHIP_CLASS.G, 0, -0.1f),
        new("armor", SHIP_CLASS.G),
    ];

    /// <summary>
    /// The last part starts 0.9 - 0.4 = 0.5 seconds into the intro, so it settles just as the intro
    /// ends.
    /// </summary>
    const float IntroSeconds = 0.9f;
    const float PartSeconds = 0.4f;
    const float RecoilSeconds = 0.12f;
    const float RecoilDistance = 0.06f;

    static ShipTransformController? instance;

    /// <summary>The ship in the current battle.</summary>
    public static ShipTransformController? Instance => instance.IsAlive() ? instance : null;

    readonly SpriteRenderer[] pictures = new SpriteRenderer[Parts.Length];
    SHIP_CLASS shipClass;
    float unfoldTime = IntroSeconds;
    /// <summary>
    /// Share of the full recoil distance, from 1 at the shot down to 0.
    /// </summary>
    float recoil;

    /// <summary>Replaces the look of the player's ship, which is normally one of fourteen, with this one.</summary>
    public static void ReplaceShipLook(Player ship)
    {
        GameObject body = ShipLooks.AddChild(ship.GameObject, "UniverseXShip");
        body.SetActive(false);
        GameObject leaning = ShipLooks.AddChild(body, "Leaning");
        leaning.Add<ShipBanking>();
        ShipLooks.AddFlame(leaning, new Vector2(0, -0.42f), 0.55f, null);
        instance = ShipLooks.AddChild(leaning, "Hull").Add<ShipTransformController>();
        instance.SetShipClass(ShipStatsManager.Instance.ShipClass);
        // A higher class makes the ship slightly smaller: an enum value of 5 gives 0.95 - 0.05 =
        // 0.90.
        body.Transform.LocalScale = new Vector2(0.95f - 0.01f * (int)ShipStatsManager.Instance.ShipClass);
        ship.UniverseXShip = body;
    }

    protected override void Wake()
    {
        // The last argument runs from -23 for the bottom part to -1 for the top one.
        for (int i = 0; i < Parts.Length; i++)
            pictures[i] = ShipLooks.AddSprite(
                GameObject,
                Parts[i].Picture,
                "ships/parts/" + Parts[i].Picture,
                i - Parts.Length
            );
        SetShipClass(shipClass);
    }

    public void SetShipClass(SHIP_CLASS newClass)
    {
        shipClass = newClass;
        // Until Wake has made the renderers, the class is only remembered; Wake then calls this
        // method again to apply it.
        if (pictures[0] == null)
            return;
        string palette = $"class-{shipClass}".ToLowerInvariant();
        for (int i = 0; i < Parts.Length; i++)
        {
            pictures[i].GameObject.SetActive(shipClass >= Parts[i].From);
            pictures[i].Sprite = Sprite.Load("ships/parts/" + Parts[i].Picture, palette);
        }
    }

    public void PlayAnim(ANIM anim)
    {
        switch (anim)
        {
            case ANIM.INTRO:
                unfoldTime = 0;
                break;
            // Leaves unfoldTime alone, so a shot during the intro does not interrupt the
            // unfolding.
            case ANIM.FIRE:
                recoil = 1;
                break;
            default:
                unfoldTime = IntroSeconds;
                recoil = 0;
                break;
        }
        // Needed for IDLE: with both values at rest, Update returns early and would leave the
        // parts where they were.
        Place();
    }

    protected override void OnEnable() => PlayAnim(ANIM.INTRO);

    protected override void Update()
    {
        if (unfoldTime >= IntroSeconds && recoil <= 0)
            return;
        unfoldTime += Time.Delta;
        // Fades evenly over 0.12 seconds. The frame that reaches 0 still calls Place, so the guns
        // return exactly to their places.
        recoil = Math.Max(0, recoil - Time.Delta / RecoilSeconds);
        Place();
    }

    /// <summary>Positions the parts. The bottom layers unfold last, from behind the others.</summary>
    void Place()
    {
        for (int i = 0; i < Parts.Length; i++)
        {
            // With 23 parts, the top one (i = 22) starts after 0.5 * 1 / 23, about 0.02 seconds,
            // and the bottom one (i = 0) after 0.5.
            float startTime = (IntroSeconds - PartSeconds) * (Parts.Length - i) / Parts.Length;
            // This is 1 while the part waits and 0 once it is in place. OutBack overshoots, so the
            // value briefly drops below 0 and the part swings past its place before settling.
            float folded = 1 - Easing.At(Ease.OutBack, Math.Clamp((unfoldTime - startTime) / PartSeconds, 0, 1));
            pictures[i].Transform.LocalPosition = new Vector2(
                Parts[i].X * folded,
                Parts[i].Y * folded - (Parts[i].IsGun ? RecoilDistance * recoil : 0)
            );
        }
    }
}
