namespace Vantorix.Game;

/// <summary>
/// A large gun that rises from the ship and fires fans of souls, while the ship is invulnerable. Enemies that die
/// meanwhile fill a gauge, and a full gauge heals the ship.
/// </summary>
sealed class SoulReaperSkill : ActiveSkill
{
    const float RiseSeconds = 0.5f;
    const float ShotSeconds = 1;

    /// <summary>From this level on, each attack consists of two quick volleys.</summary>
    const int FirstFastLevel = 3;

    static readonly (int Attacks, int Souls)[] AttacksByLevel = [(3, 180), (4, 160), (4, 140), (5, 120), (5, 100)];

    SkillSteps? orders;
    SoulBarrel? barrel;
    float curSoul;

    public override int Id => 1;

    static UniverseXCallSkill.Post? Host => UniverseXEvent.ReadPost<UniverseXCallSkill.Post>();

    public override void Initialize()
    {
        base.Initialize();
        UniverseXImpact._OnEnemyDie += OnEnemyDie;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        UniverseXImpact._OnEnemyDie -= OnEnemyDie;
    }

    float AttackSeconds => SkillLevel < FirstFastLevel ? 0.9f : 0.8f;

    protected override void OnLevel()
    {
        orders ??= new SkillSteps();
        orders.Clear();
        int attacks = AttacksByLevel[Data.Level].Attacks;
        for (int i = 0; i < attacks; i++)
        {
            float startTime = RiseSeconds + i * AttackSeconds;
            bool isFast = SkillLevel >= FirstFastLevel;
            orders.At(startTime, Charge).At(startTime + (isFast ? 0.3f : 0.5f), () => Fan(0, 12, -12));
            if (isFast)
                orders.At(startTime + 0.4f, Charge).At(startTime + 0.7f, () => Fan(6, -6));
        }
        float endTime = RiseSeconds + attacks * AttackSeconds;
        orders.At(endTime, () => barrel?.Lower(RiseSeconds)).At(endTime + RiseSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        Player.Instance.SetInvul(AttacksByLevel[Data.Level].Attacks * AttackSeconds + 2 * RiseSeconds);
        Host?.ActivateMainWeapon(this, false);
        barrel = Pools.Spawn<SoulBarrel>("UniverseX/SoulBarrel", ShipPosition);
        barrel.Raise(RiseSeconds);
        barrel.ShowSouls(curSoul / AttacksByLevel[Data.Level].Souls);
        orders!.Run();
    }

    void Charge()
    {
        barrel!.Charge();
        Play("charge", 0.5f, 1.6f);
    }

    void Fan(params ReadOnlySpan<float> angles)
    {
        barrel!.Recoil();
        foreach (float angle in angles)
            Pools.Despawn(Shoot("UniverseX/Shots/Soul", barrel.Mouth, angle).GameObject, ShotSeconds);
        Play("shot-plasma");
    }

    protected override void LateUpdate()
    {
        if (barrel != null)
            barrel.Transform.Position = ShipPosition;
    }

    public override void OnHit(SkillShot shot, IDamageable target)
    {
        Hurt(target, IDamageable.HitImpactType.Penetrate);
        if (SkillLevel == MAX_LEVEL)
            TryApplyEffect(target, AOEDamage.EFFECT.WOUND, 1);
    }

    void OnEnemyDie(Transform transform, Enemy enemy)
    {
        if (barrel == null || enemy.isMiniWave)
            return;
        SoulDrop.Send(transform.Position);
        int soulsPerHeal = AttacksByLevel[Data.Level].Souls;
        curSoul++;
        if (curSoul >= soulsPerHeal)
        {
            curSoul -= soulsPerHeal;
            ShipStatsManager.Instance.Heal(1);
        }
        barrel.ShowSouls(curSoul / soulsPerHeal);
    }

    void PutAway()
    {
        if (barrel == null)
            return;
        Pools.Despawn(barrel.GameObject);
        barrel = null;
        Host?.ActivateMainWeapon(this, true);
    }

    public override void Stop()
    {
        base.Stop();
        orders?.Stop();
        PutAway();
    }
}

/// <summary>The gun on the ship, with the gauge of collected souls.</summary>
public sealed class SoulBarrel : Component
{
    const float Height = 0.55f;

    public Transform gun = null!;
    public Transform gauge = null!;
    public ParticleSystem glow = null!;

    public Vector2 Mouth => gun.Position + new Vector2(0, 0.5f);

    public void Raise(float seconds)
    {
        gun.LocalPosition = Vector2.Zero;
        gun.TweenLocalY(Height, seconds).Ease(Ease.InOutSine);
    }

    public void Lower(float seconds) => gun.TweenLocalY(0, seconds).Ease(Ease.InOutSine);

    public void Charge() => glow.Play();

    public void Recoil() => gun.TweenLocalY(Height - 0.25f, 0.1f).Loops(2, pingPong: true);

    public void ShowSouls(float part) => gauge.LocalScale = new Vector2(Math.Clamp(part, 0, 1), 1);
}

/// <summary>A soul that flies from a dead enemy to the ship.</summary>
public sealed class SoulDrop : Component
{
    const float Speed = 12;

    public static void Send(Vector2 from) => Pools.Spawn<SoulDrop>("UniverseX/SoulDrop", from);

    protected override void Update()
    {
        if (!Player.instanceExists)
        {
            Pools.Despawn(GameObject);
            return;
        }
        Vector2 toShip = Player.Instance.Transform.Position - Transform.Position;
        float step = Speed * Time.Delta;
        if (toShip.Length() <= step + 0.2f)
            Pools.Despawn(GameObject);
        else
            Transform.Position += Vector2.Normalize(toShip) * step;
    }
}
