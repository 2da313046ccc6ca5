namespace Vantorix.Game;

/// <summary>
/// Protects its enemy until time and hits have worn the shield down. Then it fires a beam down the field, after a
/// visible warning.
/// </summary>
public sealed class LaserShield : EnemyAttachment
{
    const float MinSeconds = 8;
    const float MaxSeconds = 10;
    const float MinUnprotectedSeconds = 15;
    const float MaxUnprotectedSeconds = 16;
    const float BeamSeconds = 0.45f;
    const float BeamRadius = 0.25f;
    const float BeamLength = 14;
    const float WarningSeconds = 1;

    /// <summary>Damage that breaks the shield, as a multiple of the enemy's maximum health.</summary>
    const float BreakingDamageFactor = 2;

    public SpriteRenderer Shield = null!;
    public SpriteRenderer Warning = null!;
    public GameObject Beam = null!;
    public Color FullColor = Color.FromHex("#60D0FF");
    public Color EmptyColor = Color.FromHex("#FF5040");

    float totalSeconds;
    float secondsLeft;

    protected override bool TryAddEffectTo(Enemy enemy)
    {
        if (enemy.LaserShield != null)
            return false;
        enemy.LaserShield = this;
        totalSeconds = IsUnprotected
            ? GameRandom.Range(MinUnprotectedSeconds, MaxUnprotectedSeconds)
            : GameRandom.Range(MinSeconds, MaxSeconds);
        secondsLeft = totalSeconds;
        Show(isShieldUp: true);
        ShowTimeLeft();
        return true;
    }

    /// <summary>Shows the shield with its warning line, or else the beam.</summary>
    void Show(bool isShieldUp)
    {
        Shield.Enabled = Warning.Enabled = isShieldUp;
        Beam.SetActive(!isShieldUp);
    }

    /// <summary>Hits shorten the time that is left, but never below the length of the warning.</summary>
    public void TakeDamage(float damage, Enemy host)
    {
        if (secondsLeft <= WarningSeconds)
            return;
        float breakingDamage = BreakingDamageFactor * Math.Max(1, host.MaxHealth);
        float lostSeconds = totalSeconds * damage / breakingDamage;
        secondsLeft = Math.Max(WarningSeconds, secondsLeft - lostSeconds);
    }

    protected override void Update()
    {
        base.Update();
        if (!Shield.Enabled)
            return;
        secondsLeft -= Time.Delta;
        ShowTimeLeft();
        if (secondsLeft <= 0)
            Fire();
    }

    /// <summary>
    /// The shield changes its colour with time, and the warning line fades in shortly before the beam.
    /// </summary>
    void ShowTimeLeft()
    {
        Shield.Color = Color.Lerp(EmptyColor, FullColor, secondsLeft / totalSeconds);
        Warning.Color = Color.White.WithAlpha(Math.Clamp(1 - secondsLeft / (2 * WarningSeconds), 0, 1));
    }

    /// <summary>Releases the enemy. The shield then fires soon, but never without the warning.</summary>
    protected override void Trigger(Enemy host)
    {
        if (host.LaserShield == this)
            host.LaserShield = null;
        secondsLeft = Math.Min(secondsLeft, WarningSeconds);
    }

    void Fire()
    {
        TriggerOnce();
        Show(isShieldUp: false);
        DeadlyPath.KillShip(Transform.Position, BeamRadius, new Vector2(0, -1), BeamLength);
        Pools.Despawn(GameObject, BeamSeconds);
    }
}
