namespace Vantorix.Game;

/// <summary>The volley that some wave enemies fire when they die. They glow until then.</summary>
public sealed class DeathShot : Component
{
    const float MinDistanceToShip = 3;

    /// <summary>The guns, of which the kind of the enemy chooses one.</summary>
    public PatternGun[] Guns = [];
    public GameObject Mark = null!;

    /// <summary>Whether the enemy fires when it dies.</summary>
    public bool IsArmed;

    /// <summary>Whether death shots are disabled, as in a player's first matches.</summary>
    static bool IsDisabled =>
        BeginnerMoveLimits.Current is { } limits && !limits.CanEnemiesFireDeathShots(LevelManager.CurrentWaveNumber);

    /// <summary>Decides at random whether the enemy fires when it dies.</summary>
    /// <param name="chance">The chance in percent.</param>
    internal void Prepare(float chance)
    {
        IsArmed = AttackChances.Roll(chance);
        ShowMark(true);
    }

    /// <summary>Shows or hides the mark, which only armed enemies have.</summary>
    internal void ShowMark(bool isVisible) => Mark.SetActive(isVisible && IsArmed);

    /// <summary>
    /// Fires if the enemy is armed, or by surprise. Only bullets that leave at once appear, because the enemy is
    /// removed in the same frame.
    /// </summary>
    /// <param name="kind">The kind of the enemy.</param>
    internal void Fire(int kind)
    {
        Mark.SetActive(false);
        bool canFire = IsArmed || AttackChances.Roll(BattleMode.Current.SurpriseShotPercent);
        if (!canFire || IsDisabled || LosingStreakHelp.ShouldSkipHazard || TheShip.Transform is not { } ship)
            return;
        if (Vector2.Distance(ship.Position, Transform.Position) > MinDistanceToShip)
            Guns[kind % Guns.Length].StartShooting();
    }
}
