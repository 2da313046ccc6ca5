using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The shield of an enemy. It is up while the enemy flies in or dives. Some enemies also raise it again and again.
/// </summary>
public sealed class EnemyShield(Enemy enemy)
{
    /// <summary>Opacity of the shield while the enemy flies in.</summary>
    const float ThinAlpha = 0.156f;

    /// <summary>Whether shots hit the shield instead of the enemy.</summary>
    public bool IsUp;

    /// <summary>Whether the shield goes down and up in turn.</summary>
    public bool HasCycle;

    /// <summary>How long the shield is down, and then up, in its cycle.</summary>
    public float PhaseSeconds;

    Routine? cycle;

    internal void StartCycle()
    {
        cycle?.Stop();
        if (HasCycle && enemy.GameObject.IsActive)
            cycle = enemy.StartRoutine(RepeatCycle());
    }

    IEnumerator RepeatCycle()
    {
        while (HasCycle)
        {
            yield return Wait.Seconds(PhaseSeconds);
            // An EMP also keeps the shield down.
            if (enemy.Guns.EmpSecondsLeft is not > 0)
                TurnOn();
            yield return Wait.Seconds(PhaseSeconds);
            TurnOff();
        }
    }

    public void TurnOn() => SetActive(true);

    public void TurnOff() => SetActive(false);

    void SetActive(bool isUp)
    {
        enemy.ShieldBubble?.SetActive(isUp);
        IsUp = isUp;
    }

    /// <summary>Shows or hides the thin shield of an enemy that is still flying in.</summary>
    public void SetEntryShield(bool isUp)
    {
        if (enemy.ShieldBubble is { } bubble)
        {
            bubble.Get<Animator>()!.Enabled = !isUp;
            bubble.Get<SpriteRenderer>()!.SetAlpha(isUp ? ThinAlpha : 1);
        }
        SetActive(isUp);
    }

    /// <summary>Takes the shield down, even while the enemy flies in. Its cycle continues.</summary>
    public void Disrupt()
    {
        if (!HasCycle && !IsUp)
            return;
        // If the shield is still thin from the entry, it has to look normal when it is raised again.
        SetEntryShield(false);
        Explosions.Play("EnemyShieldDisrupted", enemy.Transform.Position);
    }

    /// <summary>
    /// May break the shield that was hit. The chance comes from an expert item of the player. Returns whether it broke.
    /// </summary>
    public static bool TryBreak(GameObject shield)
    {
        if (!BattleManager.Instance.Stats.ShieldPiercingChance.RollChance(1))
            return false;
        Break(shield);
        BattleManager.Instance.ExpertItems.ShowIcon(shield.Transform.Position, ExpertItemId.ShieldBreaker, 0.6f, null);
        return true;
    }

    /// <summary>Breaks the shield of the enemy to which this object belongs.</summary>
    public static void Break(GameObject shield) => shield.GetInParent<Enemy>()?.Shield.Disrupt();
}
