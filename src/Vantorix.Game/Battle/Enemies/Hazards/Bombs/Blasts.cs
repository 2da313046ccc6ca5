/*
 * Holds hazards that act on the ship by distance or by a single physics query, and a pooled
 * effect. InstantExplosion checks for the ship once per call, while FreezingExplosion and EmpTrap
 * measure the distance again in every frame or physics step. FreezingExplosion and OneShotEffect
 * go back to BattlePool when they are done, so state left from an earlier use has to be reset.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>An explosion that only hits the ship at the moment it goes off.</summary>
public class InstantExplosion : Component
{
    /// <summary>
    /// Shared by all instances and overwritten by each query, so its contents only count within one
    /// call of ExplodeAt. One query can return at most 32 colliders.
    /// </summary>
    static readonly Collider[] FoundColliders = new Collider[32];

    public ParticleSystem? ExplosionEffect;
    public string ExplosionSound = "";

    /// <summary>Seconds in which the sound is not played again.</summary>
    public float MinSoundInterval = 0.2f;
    public float Radius = 1.5f;

    public void ExplodeAt(Vector2 position)
    {
        if (ExplosionEffect is { } effect)
        {
            effect.Transform.Position = position;
            effect.Play();
        }
        float side = SoundManager.GetSide(Transform.Position);
        SoundManager.Instance.PlayEffect(ExplosionSound, 1, MinSoundInterval, side: side);
        int count = Physics.FindInCircle(position, Radius, FoundColliders, 1 << CollisionLayers.Player);
        for (int i = count - 1; i >= 0; i--)
        {
            if (FoundColliders[i].GetInParent<PlayerShip>() is not { } ship)
                continue;
            ship.TakeBlast();
            // Stops at the first hit, so a ship with several colliders takes one blast.
            return;
        }
    }
}

/// <summary>A cold explosion. It cools the ship at once, and continues to do so while the ship stays near.</summary>
public class FreezingExplosion : Component
{
    public string ExplosionSound = "";
    public float Radius = 2;
    public float BlastTemperatureChange = -20;
    public float TemperatureChangePerSecond = -10;
    public bool HasExploded;
    public Animator? Animator;
    public ParticleSystem? ExplosionEffect;
    public List<GameObject> HiddenAfterExplosion = [];

    /// <summary>
    /// Compares squares to avoid a square root. It is false without a ship, and the callers rely on
    /// this when they use TheShip.Player without a null check.
    /// </summary>
    bool IsShipNear =>
        TheShip.Transform is { } ship && Vector2.DistanceSquared(ship.Position, Transform.Position) <= Radius * Radius;

    protected override void OnEnable()
    {
        Animator?.Play("Attack");
        HiddenAfterExplosion.ForEach(static part => part.SetActive(true));
    }

    /// <summary>
    /// Without this, a reused object would cool the ship before it has exploded again.
    /// </summary>
    protected override void OnDisable() => HasExploded = false;

    /// <summary>
    /// A ship that is near loses 20 degrees of temperature at once, and Update then takes 10 per
    /// second. Staying for two seconds therefore costs about 40 in total, before any limits that
    /// Temperature applies.
    /// </summary>
    public void Explode()
    {
        HasExploded = true;
        HiddenAfterExplosion.ForEach(static part => part.SetActive(false));
        ExplosionEffect?.Play();
        if (IsShipNear)
            TheShip.Player!.Temperature.Value += BlastTemperatureChange;
        SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.GetSide(Transform.Position));
    }

    protected override void Update()
    {
        if (HasExploded && IsShipNear)
            TheShip.Player!.Temperature.Add(TemperatureChangePerSecond * Time.Delta);
    }

    public void Deactivate()
    {
        // An object that the pool does not take back is only switched off.
        if (!BattlePool.Despawn(Transform))
            GameObject.SetActive(false);
    }
}

/// <summary>Disables the weapon of a ship that comes near. An arc of light then points at the ship.</summary>
public class EmpTrap : Component
{
    public float Radius = 2;
    public float DisableSeconds = 1;
    public ParticleSystem? IdleEffect;
    public ParticleSystem? TetherEffect;
    public Transform? Tether;

    /// <summary>Whether the ship also loses its shields and its item.</summary>
    public bool CanDisruptShield;

    bool isTethered;

    protected override void PhysicsStep()
    {
        if (TheShip.Controller is not { } ship)
            return;
        bool isNear = Vector2.DistanceSquared(ship.Transform.Position, Transform.Position) <= Radius * Radius;
        if (isNear)
        {
            // Requested again in every physics step while the ship is near, so the effect on the
            // weapon is not tied to the moment of entering.
            ship.Stun.FreezeWeapon(DisableSeconds);
            if (CanDisruptShield)
                TheShip.Player?.RemoveShieldsAndItem();
            if (Tether.Exists())
                Tether.Rotation = PatternHelpers.GetAngle(Tether.Position, ship.Transform.Position);
        }
        // Switches the effects only when the ship crosses the radius, not in every step.
        if (isNear != isTethered)
            SetTethered(isNear);
    }

    void SetTethered(bool isOn)
    {
        isTethered = isOn;
        ParticleSystem? oldEffect = isOn ? IdleEffect : TetherEffect;
        ParticleSystem? newEffect = isOn ? TetherEffect : IdleEffect;
        oldEffect?.Stop();
        newEffect?.Play();
    }
}

/// <summary>Plays an effect once, and then returns to its pool.</summary>
public class OneShotEffect : Component
{
    public ParticleSystem ParticleEffect = null!;
    /// <summary>
    /// Seconds until the object is despawned. The effect is not asked whether it has finished, so a
    /// shorter time cuts it off.
    /// </summary>
    public float Duration;

    public void Play()
    {
        ParticleEffect.Play();
        StartRoutine(DespawnAfterDuration());
    }

    IEnumerator DespawnAfterDuration()
    {
        yield return Wait.Seconds(Duration);
        BattlePool.Despawn(Transform);
    }
}
