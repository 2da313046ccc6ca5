using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Runs one of the two expert items of the current ship, which a slot of the HUD shows. An activation applies the
/// effects of the item, once or several times, with a cooldown after each. The item stays active for its duration, and
/// cannot be activated again during a cooldown.
/// </summary>
public sealed class ExpertItemRunner(ExpertItemHudSlot slot)
{
    readonly HashSet<(PlayerStat Stat, string Source)> addedBonuses = [];

    /// <summary>
    /// The stat that the item raises, if it is a chance with a cooldown. This cooldown starts whenever the chance
    /// succeeds, instead of after the activation.
    /// </summary>
    PlayerStat? chanceStat;
    float shownChanceCooldown;

    /// <summary>Whether there is no cooldown after the current pass. The effects of the pass decide this.</summary>
    bool skipsCooldown;
    bool isActive;

    Routine? effectsRoutine;
    Routine? durationRoutine;
    Tween? durationTween;
    Tween? cooldownTween;
    double activeSince;

    public ExpertItem Item { get; private set; }

    /// <summary>The events that can activate the item, one bit each.</summary>
    public ulong EventMask { get; private set; }

    public bool IsOnCooldown => slot.CooldownBar.Progress > 0;

    public float DurationSeconds => Item.Info?.DurationSeconds.GetForRarity((int)Item.Rarity) ?? 0;

    public void SetItem(ExpertItem item)
    {
        Item = item;
        EventMask = ExpertConditions.MeetsRequirements(item.ItemId) ? item.Info?.ConditionMask ?? 0 : 0;
        activeSince = Time.Now;
        slot.ShowItem(item.Info);
    }

    /// <summary>Activates the item, restarting it if it is already active. Returns false during its cooldown.</summary>
    public bool TryActivate(ExpertItemInfo info, Enemy? enemy)
    {
        if (IsOnCooldown)
            return false;
        Deactivate();
        isActive = true;
        durationRoutine = slot.StartRoutine(RunDuration(info));
        effectsRoutine = slot.StartRoutine(ApplyEffects(info, enemy));
        return true;
    }

    IEnumerator RunDuration(ExpertItemInfo info)
    {
        slot.LightUp();
        if (DurationSeconds <= 0)
        {
            slot.DurationBar.Progress = 1;
            yield break;
        }
        ProgressBar bar = slot.DurationBar;
        durationTween = Tween.Value(1, 0, DurationSeconds, progress => bar.Progress = progress, bar);
        yield return Wait.Seconds(DurationSeconds);
        if (info.IsOncePerBattle)
            BattleManager.Instance.ExpertItems.MarkSpent(info.Id);
        EndEffects();
    }

    IEnumerator ApplyEffects(ExpertItemInfo info, Enemy? enemy)
    {
        float cooldown = PickCooldownSeconds(info);
        // From a stacking effect on, bonuses add up from pass to pass.
        bool isStacking = false;
        int passCount = info.PassCounts.GetForRarity((int)Item.Rarity);
        // A negative number never reaches 0, so such an item repeats its effects until it ends.
        for (int passesLeft = passCount == 0 ? 1 : passCount; passesLeft != 0 && isActive; passesLeft--)
        {
            skipsCooldown = false;
            foreach (ExpertItemEffectInfo effect in info.Effects)
            {
                isStacking |= effect.Id == ExpertItemEffectId.StackDamagePercent;
                float value = effect.Values.GetForRarity((int)Item.Rarity);
                if (ExpertEffects.FindStat(effect.Id) is { } stat)
                    RaiseStat(stat, ExpertEffects.GetBonusSource(effect.Id), value, !isStacking, info, cooldown);
                else
                    ExpertEffects.ApplyOnce(this, effect.Id, value, enemy);
            }
            bool isLastPass = passesLeft == 1;
            if (cooldown > 0 && !skipsCooldown)
                yield return RunCooldown(cooldown);
            else if (!isLastPass)
                yield return null;
        }
    }

    float PickCooldownSeconds(ExpertItemInfo info)
    {
        float min = info.CooldownSeconds.GetForRarity((int)Item.Rarity);
        float max = info.MaxCooldownSeconds.GetForRarity((int)Item.Rarity);
        return max > 0 ? GameRandom.Range(min, max) : min;
    }

    void RaiseStat(PlayerStat stat, string source, float percent, bool replace, ExpertItemInfo info, float cooldown)
    {
        stat.AddBonus(source, percent * 0.01f, replace);
        stat.RollInterval = info.SecondsBetweenRolls.GetForRarity((int)Item.Rarity);
        stat.CooldownSeconds = cooldown;
        addedBonuses.Add((stat, source));
        if (cooldown <= 0)
            return;
        chanceStat = stat;
        SkipCooldown();
    }

    /// <summary>Lets the next pass, or the next activation, follow at once.</summary>
    internal void SkipCooldown() => skipsCooldown = true;

    IEnumerator RunCooldown(float seconds)
    {
        ProgressBar bar = slot.CooldownBar;
        // Start the cooldown before the tween's first update, because more hits may follow in this frame.
        bar.Progress = 1;
        cooldownTween = Tween.Value(1, 0, seconds, progress => bar.Progress = progress, bar);
        yield return Wait.Seconds(seconds);
        bar.Progress = 0;
    }

    /// <summary>Shows the cooldown of the item's chance, and flashes when the chance has succeeded.</summary>
    internal void ShowChanceCooldown()
    {
        if (chanceStat is not { CooldownSeconds: > 0 } stat)
            return;
        if (stat.CooldownSecondsLeft > shownChanceCooldown)
            slot.Flash();
        shownChanceCooldown = stat.CooldownSecondsLeft;
        slot.CooldownBar.Progress = shownChanceCooldown / stat.CooldownSeconds;
    }

    /// <summary>Ends the effects of the item and its cooldown.</summary>
    public void Deactivate()
    {
        cooldownTween?.Stop();
        cooldownTween = null;
        slot.CooldownBar.Progress = 0;
        Stop(ref effectsRoutine);
        EndEffects();
    }

    /// <summary>Ends the effects of the item, while its cooldown goes on.</summary>
    void EndEffects()
    {
        if (Item.Info == null)
            return;
        BattleManager.Instance.ExpertItems.CountActiveSeconds(Item.ItemId, (float)(Time.Now - activeSince));
        activeSince = Time.Now;
        ExpertEffects.StopLastingEffects(Item.ItemId);
        durationTween?.Stop();
        durationTween = null;
        chanceStat = null;
        isActive = false;
        slot.ShowInactive();
        foreach ((PlayerStat stat, string source) in addedBonuses)
            stat.RemoveBonus(source);
        addedBonuses.Clear();
        Stop(ref durationRoutine);
    }

    static void Stop(ref Routine? routine)
    {
        routine?.Stop();
        routine = null;
    }
}
