using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bullet of the player's side. A weapon spawns it and calls an initialiser, which sets damage, look and movement. It
/// then flies on its own until a hit ends it, and returns to its pool.
/// </summary>
public partial class PlayerBullet : Component
{
    public const int DefaultSortingOrder = -3;

    const float SideEdge = 5;

    // Heights between which the shells of ship 10 burst.
    const float MinBurstY = 3;
    const float MaxBurstY = 6;

    public readonly BulletFlight Flight;
    public readonly BulletGlow Glow;

    /// <summary>Decides what happens at a hit. One of the constants of <see cref="PlayerBulletType"/>.</summary>
    public int BulletType;

    /// <summary>
    /// Speed of a bullet that homes on a target, in world units per second. <see cref="BulletFlight"/> has the factors
    /// for all others.
    /// </summary>
    public float Speed;

    /// <summary>Whether to home on the nearest target if none was given.</summary>
    public bool ShouldSeekTarget;

    /// <summary>Whether to look for another target when the current one is destroyed or hidden.</summary>
    public bool CanRetarget;
    public bool ShouldDespawnOffScreen = true;

    /// <summary>How far above the screen the bullet may fly before it despawns.</summary>
    public float AllowedHeightAboveScreen;
    public BoxCollider? HitBox;
    public bool CanGlow = true;

    /// <summary>Whether the bullet only helps another one. It has no glow, and flies on through enemies.</summary>
    public bool IsInvisible;

    /// <summary>Whether the bullet takes on the ship's heat or cold until it despawns.</summary>
    public bool CanTakeShipTemperature = true;

    /// <summary>The scale of the template. Weapons multiply it by their own.</summary>
    public Vector2 BaseScale = Vector2.One;

    bool isFiredInSuperMode;

    /// <summary>Height at which the bullet bursts, if it is a shell of ship 10.</summary>
    float burstY;
    BulletDefaults defaults;

    /// <summary>Number of listeners that the template has, and that remain at a despawn.</summary>
    int templateListenerCount;

    public PlayerBullet()
    {
        Flight = new BulletFlight(this);
        Glow = new BulletGlow(this);
    }

    /// <summary>The renderer of the bullet itself, not that of its glow.</summary>
    internal SpriteRenderer? Picture { get; private set; }

    protected override void Wake()
    {
        Picture = GetInChildren<SpriteRenderer>(inactive: true);
        HitBox ??= Get<BoxCollider>();
        BaseScale = Transform.LocalScale;
        // A bullet that looks for targets itself would otherwise hit the same one at every physics step.
        CanHitTargetAgain &= ShouldDetectHitsByContact;
        defaults = BulletDefaults.Of(this);
        templateListenerCount = TargetHit.Count;
    }

    /// <summary>Runs at every spawn, before the weapon initialises the bullet.</summary>
    protected override void OnEnable()
    {
        isEnding = false;
        secondsToDelayedHit = 0;
        Flight.Stop();
        burstY = GameRandom.Range(MinBurstY, MaxBurstY);
        NextHitCallback = null;
        if (HitBox != null)
            HitBox.Enabled = true;
        if (Picture != null && ShouldHideAtEnd)
            Picture.Enabled = true;
        SetAlphaAndScale(1, 1);
        isFiredInSuperMode = PlayerController.HasInstance && PlayerController.Instance.SuperMode.IsActive;
    }

    /// <summary>Resets everything that was set for this shot, because the bullet will be reused.</summary>
    protected override void OnDisable()
    {
        TargetHit.KeepFirst(templateListenerCount);
        hitTargets.Clear();
        defaults.Restore(this);
        Glow.Hide();
        DespawnFireballFlames();
    }

    protected override void Update()
    {
        float delta = Time.Delta;
        if (UpdateEnd(delta))
            return;
        Flight.Update(delta);
        if (isFiredInSuperMode)
            FadeInSuperMode();
        EndIfOffScreen();
    }

    /// <summary>
    /// Ends a bullet that has left the field. The shells of ship 10 burst before that, at a random height.
    /// </summary>
    void EndIfOffScreen()
    {
        float x = Transform.Position.X;
        float y = Transform.Position.Y;
        bool isBurstingShell =
            BulletType is >= PlayerBulletType.Ship10FirstShell and <= PlayerBulletType.Ship10LastShell;
        if (isBurstingShell && y >= burstY)
        {
            SurviveHitOrEnd();
            return;
        }
        float edge = CurrentBattle.HalfCameraHeight;
        bool isOffScreen = y <= -1 - edge || y >= edge + AllowedHeightAboveScreen || Math.Abs(x) >= SideEdge;
        if (isOffScreen && ShouldDespawnOffScreen)
            EndAtOnce();
    }

    public void SetSprite(Sprite? sprite)
    {
        if (Picture != null)
            Picture.Sprite = sprite;
    }

    void SetHitShape(BulletHitShape shape)
    {
        if (HitBox == null)
            return;
        HitBox.Offset = Vector2.Zero;
        HitBox.Size = BulletHitShapes.GetSize(shape);
        HitBox.Enabled = true;
    }

    public void SetAlphaAndScale(float alpha, float scale)
    {
        if (Picture == null)
            return;
        if (Picture.Color.A != alpha)
        {
            Tweens.StopAll(Picture);
            Picture.Color = Picture.Color.WithAlpha(alpha);
        }
        Vector2 targetScale = BaseScale * scale;
        if (Picture.Transform.LocalScale != targetScale)
        {
            Tweens.StopAll(Picture);
            Picture.Transform.LocalScale = targetScale;
        }
    }

    /// <summary>
    /// Super mode fills the screen with bullets. They fade in the upper half, so that the enemies remain visible.
    /// </summary>
    void FadeInSuperMode()
    {
        const float FadeStartY = -1;
        const float FadeEndY = 2.5f;
        const float MinAlpha = 0.6f;
        float fade = Math.Clamp((Transform.Position.Y - FadeStartY) / (FadeEndY - FadeStartY), 0, 1);
        float alpha = 1 - (1 - MinAlpha) * fade;
        if (Picture != null && Picture.Color.A > alpha)
            Picture.Color = Picture.Color.WithAlpha(alpha);
    }

    public void AnimateAlphaAndScale(float duration, float fromAlpha, float toAlpha, float fromScale, float toScale)
    {
        SetAlphaAndScale(fromAlpha, fromScale);
        if (Picture == null)
            return;
        Picture.TweenAlpha(toAlpha, duration);
        Picture.Transform.TweenScale(toScale, duration);
    }

    /// <summary>Adds an effect that follows the bullet.</summary>
    public void AttachEffect(string template) =>
        Pools.Spawn<FollowingEffect>(template, Transform.Position).Target = Transform;

    /// <summary>While an elemental shield is active, bullets carry the ship's heat or cold. Heat adds damage.</summary>
    public void ApplyShipTemperature(ref float damage)
    {
        Glow.ShowForDamageBonuses();
        if (!CanTakeShipTemperature || !PlayerShip.HasInstance || !ElementalShieldEffect.IsShieldOn)
            return;
        TemperatureState = PlayerShip.Instance.Temperature.State;
        if (TemperatureState == TemperatureState.Burned)
        {
            damage *= ElementRules.BurningShotDamageFactor;
            Glow.Show(PlayerBulletLooks.Instance.BurnedGlow);
        }
        else if (TemperatureState == TemperatureState.Chilled)
        {
            Glow.Show(PlayerBulletLooks.Instance.ChilledGlow);
        }
    }

    /// <summary>Makes enemies explode if the bullet kills them.</summary>
    public void AddToxicBlast()
    {
        Glow.Show(PlayerBulletLooks.Instance.ToxicGlow);
        HasToxicBlast = true;
    }

    public void GlowForEvolveStage1() => Glow.Show(PlayerBulletLooks.Instance.EvolveStage1Glow);

    public void GlowForEvolveStage2() => Glow.Show(PlayerBulletLooks.Instance.EvolveStage2Glow);
}
