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

    public readonly BulletFlight Flight;
    public readonly BulletGlow Glow;

    /// <summary>Decides what happens at a hit. One of the constants of <see cref="PlayerBulletType"/>.</summary>
    public int BulletType;
    public DamageType DamageType;
    public float Damage;

    // The next two values replace the damage, unless they are 0. Only ship 9 uses them.
    /// <summary>Percentage of its health that a boss loses instead of <see cref="Damage"/>.</summary>
    public float BossHealthPercent;

    /// <summary>Percentage of its health that an ordinary enemy loses instead of <see cref="Damage"/>.</summary>
    public float EnemyHealthPercent;

    // Effects of a hit. Chances are 0 to 1, durations are in seconds.
    public float CriticalChance;
    public float CriticalDamageFactor = 2;
    public float BossDamageFactor = 1;

    /// <summary>Chance to kill an ordinary enemy at once.</summary>
    public float InstantKillChance;

    /// <summary>Factor on the <see cref="InstantKillChance"/> if the target is a mini-boss.</summary>
    public float MiniBossInstantKillFactor = 0.1f;
    public float ShieldPiercingChance;
    public float StunSeconds;
    public float GunSilenceSeconds;
    public float FreezeSeconds;
    public bool ShouldNotFreezeNearBottom = true;
    public TemperatureState TemperatureState;

    /// <summary>Whether the bullet can make its target explode when that dies.</summary>
    public bool HasToxicBlast;
    public float ToxicBlastChance = 1;

    public bool CanDestroyEnemyBullets;

    /// <summary>Whether the bullet ends after <see cref="HitsLeft"/> hits. Otherwise it survives all of them.</summary>
    public bool ShouldEndOnHit = true;
    public int HitsLeft = 1;
    public bool CanHitTargetAgain = true;
    public bool IsShip10GuardArrow;

    /// <summary>What the bullet has hit so far, if it cannot hit the same target again.</summary>
    public List<GameObject> HitTargets = [];
    public bool IsInvisible { get; set; }

    /// <summary>
    /// Raised at every accepted hit, and for every enemy bullet that the bullet destroys. Listeners added after a spawn
    /// are removed at the despawn.
    /// </summary>
    public Signal<PlayerBullet> TargetHit { get; } = new();

    /// <summary>Called once, at the next hit.</summary>
    public Action<PlayerBullet, GameObject>? NextHitCallback;

    /// <summary>Called whenever the bullet touches something.</summary>
    public Action<Collider, PlayerBullet>? ColliderHitHandler;

    /// <summary>Called when the bullet returns to its pool.</summary>
    public Action<Collider, PlayerBullet>? DisabledHandler;

    /// <summary>Bullets that fly straight move at half this speed, in world units per second.</summary>
    public float Speed;

    /// <summary>
    /// Whether contacts of the bullet's collider report its hits. Otherwise it checks for hits itself at every physics
    /// step.
    /// </summary>
    public bool ShouldDetectHitsByContact = true;

    /// <summary>Whether to home on the nearest target if none was given.</summary>
    public bool ShouldSeekTarget;

    /// <summary>Whether to look for another target when the current one is destroyed or hidden.</summary>
    public bool CanRetarget;
    public bool ShouldDespawnOffScreen = true;

    /// <summary>How far above the screen the bullet may fly before it despawns.</summary>
    public float AllowedHeightAboveScreen;

    /// <summary>Height at which a main bullet of ship 10 bursts.</summary>
    public float Ship10BurstY;

    public BoxCollider? HitBox;

    /// <summary>Position and size of the area that hits, relative to the bullet.</summary>
    public Bounds HitShape;
    public bool CanGlow = true;

    /// <summary>Whether the bullet takes on the ship's heat or cold until it despawns.</summary>
    public bool CanTakeShipTemperature = true;

    /// <summary>The scale of the template. Weapons multiply it by their own.</summary>
    public Vector2 BaseScale = Vector2.One;

    SpriteRenderer? sprite;
    bool isFiredInSuperMode;
    BulletDefaults defaults;

    /// <summary>Number of listeners that the template has, and that remain at a despawn.</summary>
    int templateListenerCount;

    public PlayerBullet()
    {
        Flight = new BulletFlight(this);
        Glow = new BulletGlow(this);
    }

    /// <summary>The sprite of the bullet itself.</summary>
    internal SpriteRenderer? Picture => sprite;

    protected override void Wake()
    {
        sprite = GetInChildren<SpriteRenderer>(inactive: true);
        HitBox ??= Get<BoxCollider>();
        BaseScale = Transform.LocalScale;
        defaults = BulletDefaults.Of(this);
        templateListenerCount = TargetHit.Count;
    }

    /// <summary>Runs at every spawn, before the weapon initialises the bullet.</summary>
    protected override void OnEnable()
    {
        isEnding = false;
        secondsToDelayedHit = 0;
        Flight.Stop();
        Ship10BurstY = GameRandom.Range(3f, 6f);
        NextHitCallback = null;
        if (HitBox != null)
            HitBox.Enabled = true;
        if (sprite != null && ShouldHideAtEnd)
            sprite.Enabled = true;
        SetAlphaAndScale(1, 1);
        isFiredInSuperMode = PlayerController.HasInstance && PlayerController.Instance.SuperMode.IsActive;
    }

    /// <summary>Resets everything that was set for this shot, because the bullet will be reused.</summary>
    protected override void OnDisable()
    {
        DisabledHandler?.Invoke(HitBox!, this);
        TargetHit.KeepFirst(templateListenerCount);
        HitTargets.Clear();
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
        if (isBurstingShell && y >= Ship10BurstY)
        {
            SurviveHitOrEnd();
            return;
        }
        float edge = CurrentBattle.HalfCameraHeight;
        bool isOffScreen = y <= -1 - edge || y >= edge + AllowedHeightAboveScreen || Math.Abs(x) >= SideEdge;
        if (isOffScreen && ShouldDespawnOffScreen)
            EndAtOnce(silently: true);
    }

    public void SetSprite(Sprite? newSprite)
    {
        if (sprite != null)
            sprite.Sprite = newSprite;
    }

    /// <summary>Sets the hit shape, such as <see cref="BulletHitShape.Bolt"/>. Ignores unknown numbers.</summary>
    public void SetHitShape(int index)
    {
        Bounds[] shapes = PlayerBulletLooks.Instance.HitShapes;
        if (index >= shapes.Length)
            return;
        HitShape = shapes[index];
        if (HitBox == null)
            return;
        HitBox.Offset = HitShape.Center;
        HitBox.Size = HitShape.Size;
        HitBox.Enabled = true;
    }

    public void SetAlphaAndScale(float alpha, float scale)
    {
        if (sprite == null)
            return;
        if (sprite.Color.A != alpha)
        {
            Tweens.StopAll(sprite);
            sprite.Color = sprite.Color.WithAlpha(alpha);
        }
        Vector2 targetScale = BaseScale * scale;
        if (sprite.Transform.LocalScale != targetScale)
        {
            Tweens.StopAll(sprite);
            sprite.Transform.LocalScale = targetScale;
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
        if (sprite != null && sprite.Color.A > alpha)
            sprite.Color = sprite.Color.WithAlpha(alpha);
    }

    public void AnimateAlphaAndScale(float duration, float fromAlpha, float toAlpha, float fromScale, float toScale)
    {
        SetAlphaAndScale(fromAlpha, fromScale);
        if (sprite == null)
            return;
        sprite.TweenAlpha(toAlpha, duration);
        sprite.Transform.TweenScale(toScale, duration);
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
