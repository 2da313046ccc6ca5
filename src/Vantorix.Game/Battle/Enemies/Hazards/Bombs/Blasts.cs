using System.Collections;

namespace Vantorix.Game;

/// <summary>An explosion that only hits the ship at the moment it goes off.</summary>
public partial class InstantExplosion : Component
{
    static readonly Collider[] FoundColliders = new Collider[32];

    public int HitMask = 1 << CollisionLayers.Player;
    public ParticleSystem? ExplosionEffect;
    public List<ParticleSystem> EffectCopies = [];
    public int LastCopyIndex;
    public string ExplosionSound = "";
    public AudioSource? SoundSource;
    public float MinSoundGap = 0.2f;
    public float Radius = 1.5f;

    /// <summary>Maximum number of explosion effects that play at the same time.</summary>
    public int MaxEffects = 1;

    double nextSoundTime;

    protected override void Wake()
    {
        if (MaxEffects < 2 || ExplosionEffect == null)
            return;
        EffectCopies = [ExplosionEffect];
        while (EffectCopies.Count < MaxEffects)
        {
            GameObject copy = Templates.Clone(ExplosionEffect.GameObject, ExplosionEffect.Transform.Parent);
            EffectCopies.Add(copy.Get<ParticleSystem>()!);
        }
    }

    public ParticleSystem? NextEffect()
    {
        if (EffectCopies.Count < 2)
            return ExplosionEffect;
        LastCopyIndex = (LastCopyIndex + 1) % EffectCopies.Count;
        return EffectCopies[LastCopyIndex];
    }

    public void ExplodeAt(Vector2 position)
    {
        if (NextEffect() is { } effect)
        {
            effect.Transform.Position = position;
            effect.Play();
        }
        PlaySound();
        int count = Physics.FindInCircle(position, Radius, FoundColliders, HitMask);
        for (int i = count - 1; i >= 0; i--)
        {
            if (FoundColliders[i].GetInParent<PlayerShip>() is not { } ship)
                continue;
            ship.TakeBlast();
            return;
        }
    }

    void PlaySound()
    {
        if (!SoundSource.IsAlive())
        {
            float side = SoundManager.PanOf(Transform.Position);
            SoundManager.Instance.PlayEffect(ExplosionSound, 1, MinSoundGap, side: side);
        }
        else if (Time.Now >= nextSoundTime)
        {
            SoundSource.Play();
            nextSoundTime = Time.Now + MinSoundGap;
        }
    }
}

/// <summary>A cold explosion. It cools the ship at once, and continues to do so while the ship stays near.</summary>
public partial class FreezingExplosion : Component
{
    public string ExplosionSound = "";
    public float Radius = 2;
    public float BlastTemperatureChange = -20;
    public float TemperatureChangePerSecond = -10;
    public bool ShouldDespawn = true;
    public bool HasExploded;
    public Animator? Animator;
    public ParticleSystem? ExplosionEffect;
    public List<GameObject> HiddenAfterExplosion = [];

    bool IsShipNear =>
        TheShip.Transform is { } ship && Vector2.DistanceSquared(ship.Position, Transform.Position) <= Radius * Radius;

    protected override void OnEnable()
    {
        Animator?.Play("Attack");
        Show(true);
    }

    protected override void OnDisable() => HasExploded = false;

    void Show(bool isOn)
    {
        foreach (GameObject part in HiddenAfterExplosion)
            part.SetActive(isOn);
    }

    public void Explode()
    {
        HasExploded = true;
        Show(false);
        ExplosionEffect?.Play();
        if (IsShipNear)
            TheShip.Player!.Temperature += BlastTemperatureChange;
        SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.PanOf(Transform.Position));
    }

    protected override void Update()
    {
        if (HasExploded && IsShipNear)
            TheShip.Player!.AddTemperature(TemperatureChangePerSecond * Time.Delta);
    }

    public void Deactivate()
    {
        if (!ShouldDespawn || !BattlePool.Despawn(Transform))
            GameObject.SetActive(false);
    }
}

/// <summary>Disables the weapon of a ship that comes near.</summary>
public partial class EmpTrap : Component
{
    public float Radius = 2;
    public float DisableSeconds = 1;
    public ParticleSystem? IdleEffect;
    public ParticleSystem? TetherEffect;
    public ParticleSystem? FlareEffect;
    public Transform? Tether;
    public Color TetherColor = Color.FromHex("#FF3030");
    public Color IdleColor = Color.FromHex("#3060FF");
    public bool CanDisruptShield;

    bool isTethered;

    protected override void PhysicsStep()
    {
        if (TheShip.Controller is not { } ship)
            return;
        bool isNear = Vector2.DistanceSquared(ship.Transform.Position, Transform.Position) <= Radius * Radius;
        if (isNear)
        {
            ship.FreezeWeapon(DisableSeconds);
            if (CanDisruptShield)
                TheShip.Player?.RemoveShieldsAndItem();
            if (Tether.IsAlive())
                Tether.Rotation = PatternHelpers.AngleFromTo(Tether.Position, ship.Transform.Position);
        }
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
        FlareEffect?.SetStartColor(isOn ? TetherColor : IdleColor);
    }
}

/// <summary>Plays an effect and its sound once, and then returns to its pool.</summary>
public partial class OneShotEffect : Component
{
    public ParticleSystem? ParticleEffect;
    public string SoundName = "";
    public float Duration;
    public bool ShouldDespawn = true;

    public void Play()
    {
        ParticleEffect?.Play();
        SoundManager.Instance.PlayEffect(SoundName);
        if (Duration > 0)
            StartRoutine(DespawnAfterDuration());
    }

    IEnumerator DespawnAfterDuration()
    {
        yield return Wait.Seconds(Duration);
        if (ShouldDespawn)
            BattlePool.Despawn(Transform);
    }
}
