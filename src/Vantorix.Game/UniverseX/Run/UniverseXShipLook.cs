using static Vantorix.Game.UniverseXTypes;

namespace Vantorix.Game;

/// <summary>
/// The ship of the roguelite mode. Each higher class adds parts to it. The parts unfold when the ship appears, and its
/// guns recoil when it fires.
/// </summary>
public sealed class UniverseXShipLook : Component
{
    public enum Animation
    {
        Intro,
        Idle,
        Fire,
    }

    /// <param name="LowestClass">The lowest class of ship that has the part.</param>
    /// <param name="FoldedX">How far the part is moved to the right while the ship is folded.</param>
    /// <param name="FoldedY">How far the part is moved up while the ship is folded.</param>
    sealed record Part(string Picture, ShipClass LowestClass, float FoldedX = 0, float FoldedY = 0, bool IsGun = false);

    /// <summary>
    /// From the bottom layer to the top one. The classes rise in this order: H, G, E, D, C, B, A, S, SS, SSS, SSR.
    /// </summary>
    static readonly Part[] Parts =
    [
        new("armor-2", ShipClass.SSS, 0, -0.4f),
        new("shield", ShipClass.S, 0, 0.35f),
        new("left-missile", ShipClass.A, 0.2f, -0.1f),
        new("right-missile", ShipClass.A, -0.2f, -0.1f),
        new("center-tube", ShipClass.H, 0, 0.15f),
        new("left-wing-1", ShipClass.H, 0.35f, 0.05f),
        new("right-wing-1", ShipClass.H, -0.35f, 0.05f),
        new("left-wing-2", ShipClass.H, 0.25f),
        new("right-wing-2", ShipClass.H, -0.25f),
        new("gun", ShipClass.E, 0, -0.2f, IsGun: true),
        new("left-wing-3", ShipClass.C, 0.15f, -0.1f),
        new("right-wing-3", ShipClass.C, -0.15f, -0.1f),
        new("left-tube", ShipClass.B, 0.15f, 0.1f),
        new("right-tube", ShipClass.B, -0.15f, 0.1f),
        new("left-core", ShipClass.D, 0.25f),
        new("right-core", ShipClass.D, -0.25f),
        new("gun-2", ShipClass.SS, 0, -0.3f, IsGun: true),
        new("left-gun", ShipClass.SSR, 0, -0.3f, IsGun: true),
        new("right-gun", ShipClass.SSR, 0, -0.3f, IsGun: true),
        new("center-core", ShipClass.H),
        new("gun-1", ShipClass.E, 0, -0.2f, IsGun: true),
        new("armor-1", ShipClass.G, 0, -0.1f),
        new("armor", ShipClass.G),
    ];

    const float IntroSeconds = 0.9f;

    /// <summary>How long one part takes to unfold.</summary>
    const float PartSeconds = 0.4f;
    const float RecoilSeconds = 0.12f;
    const float RecoilDistance = 0.06f;

    static UniverseXShipLook? instance;

    /// <summary>The ship in the current battle.</summary>
    public static UniverseXShipLook? Instance => instance.Exists() ? instance : null;

    readonly SpriteRenderer[] partRenderers = new SpriteRenderer[Parts.Length];
    ShipClass shipClass;
    float unfoldingSeconds = IntroSeconds;

    /// <summary>From 1 at a shot to 0.</summary>
    float recoil;

    /// <summary>Gives the player's ship this look instead of that of a campaign ship.</summary>
    public static void ReplaceShipLook(PlayerShip ship)
    {
        GameObject body = ShipLooks.AddChild(ship.GameObject, "UniverseXShip");
        body.SetActive(false);
        GameObject leaning = ShipLooks.AddChild(body, "Leaning");
        leaning.Add<ShipBanking>();
        ShipLooks.AddFlame(leaning, new Vector2(0, -0.42f), size: 0.55f, palette: null);
        instance = ShipLooks.AddChild(leaning, "Hull").Add<UniverseXShipLook>();
        instance.shipClass = UniverseXShipStats.Instance.ShipClass;
        body.Transform.LocalScale = new Vector2(0.95f - 0.01f * (int)UniverseXShipStats.Instance.ShipClass);
        ship.Bodies.UniverseXBody = body;
    }

    protected override void Wake()
    {
        for (int i = 0; i < Parts.Length; i++)
            partRenderers[i] = ShipLooks.AddSprite(
                GameObject,
                Parts[i].Picture,
                "ships/parts/" + Parts[i].Picture,
                i - Parts.Length
            );
        ShowParts();
    }

    public void SetShipClass(ShipClass newClass)
    {
        shipClass = newClass;
        ShowParts();
    }

    void ShowParts()
    {
        string palette = $"class-{shipClass}".ToLowerInvariant();
        for (int i = 0; i < Parts.Length; i++)
        {
            partRenderers[i].GameObject.SetActive(shipClass >= Parts[i].LowestClass);
            partRenderers[i].Sprite = Sprite.Load("ships/parts/" + Parts[i].Picture, palette);
        }
    }

    public void PlayAnimation(Animation animation)
    {
        switch (animation)
        {
            case Animation.Intro:
                unfoldingSeconds = 0;
                break;
            case Animation.Fire:
                recoil = 1;
                break;
            default:
                unfoldingSeconds = IntroSeconds;
                recoil = 0;
                break;
        }
        PositionParts();
    }

    protected override void OnEnable() => PlayAnimation(Animation.Intro);

    protected override void Update()
    {
        if (unfoldingSeconds >= IntroSeconds && recoil <= 0)
            return;
        unfoldingSeconds += Time.Delta;
        recoil = Math.Max(0, recoil - Time.Delta / RecoilSeconds);
        PositionParts();
    }

    void PositionParts()
    {
        for (int i = 0; i < Parts.Length; i++)
        {
            // The bottom layers unfold last, from behind the others.
            float startTime = (IntroSeconds - PartSeconds) * (Parts.Length - i) / Parts.Length;
            float progress = Math.Clamp((unfoldingSeconds - startTime) / PartSeconds, 0, 1);
            float foldedShare = 1 - Easing.Evaluate(Ease.OutBack, progress);
            float recoilDistance = Parts[i].IsGun ? RecoilDistance * recoil : 0;
            partRenderers[i].Transform.LocalPosition = new Vector2(
                Parts[i].FoldedX * foldedShare,
                Parts[i].FoldedY * foldedShare - recoilDistance
            );
        }
    }
}
