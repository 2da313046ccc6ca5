using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Runs an equipped expert item, and shows its state in the HUD: the icon lights up while the item is active, and bars
/// show how long it stays active and how long its cooldown lasts. When the item is activated, it applies its effects in
/// one or several passes, with a cooldown after each.
/// </summary>
public sealed class ExpertItemHudSlot : Component
{
    /// <summary>Opacity of an item that is not active.</summary>
    const float IdleAlpha = 0.4f;

    public Image Icon = null!;
    public ControlGroup IconGroup = null!;

    public ProgressBar DurationBar = null!;
    public ProgressBar CooldownBar = null!;

    public ExpertItem Item { get; private set; }

    readonly List<(PlayerStat Stat, string Source)> addedBonuses = [];

    /// <summary>
    /// The stat whose chance the item raises. Its cooldown is shown instead of the item's own, because it only
    /// starts when the chance succeeds.
    /// </summary>
    PlayerStat? chanceStat;

    Routine? effectsRoutine;
    Routine? durationRoutine;
    Tween? durationTween;
    Tween? cooldownTween;
    double activeSince;
    float shownCooldown;

    /// <summary>Whether there is no cooldown after the current pass. The effects of the pass decide this.</summary>
    bool skipsCooldown;
    bool isActive;

    /// <summary>The events that can activate the item, one bit each.</summary>
    public ulong TriggerMask { get; private set; }

    public bool IsOnCooldown => CooldownBar.Progress > 0;

    public float DurationSeconds => Item.Info?.DurationSeconds.GetForRarity((int)Item.Rarity) ?? 0;

    public void SetItem(ExpertItem item)
    {
        Item = item;
        TriggerMask = ExpertConditions.MeetsRequirements(item.ItemId) ? item.Info?.TriggerMask ?? 0 : 0;
        activeSince = Time.Now;
        DurationBar.Progress = 0;
        CooldownBar.Progress = 0;
        GameObject.SetActive(item.Info != null);
        Icon.Sprite = item.Info?.Icon;
        IconGroup.Alpha = IdleAlpha;
    }

    /// <summary>Shows whether an item without a duration is ready.</summary>
    public void SetReady(bool isReady)
    {
        DurationBar.Progress = isReady ? 1 : 0;
        IconGroup.Alpha = 1;
    }

    /// <summary>Activates the item, restarting it if it is already active. Returns false during its cooldown.</summary>
    public bool TryActivate(ExpertItemInfo info, Enemy? enemy)
    {
        if (IsOnCooldown)
            return false;
        Deactivate();
        isActive = true;
        durationRoutine = StartRoutine(RunDuration(info));
        effectsRoutine = StartRoutine(ApplyEffects(info, enemy));
        return true;
    }

    /// <summary>Shows that the item has just taken effect.</summary>
    public void Flash()
    {
        Tweens.StopAll(IconGroup.GameObject, complete: true);
        IconGroup.Transform.BounceScale(new Vector2(0.5f), 0.45f, 2);
        SoundManager.Instance.PlayEffect("expert", minGap: 0.4f);
    }

    float PickCooldownSeconds(ExpertItemInfo info)
    {
        float min = info.CooldownSeconds.GetForRarity((int)Item.Rarity);
        float max = info.MaxCooldownSeconds.GetForRarity((int)Item.Rarity);
        return max > 0 ? GameRandom.Range(min, max) : min;
    }

    IEnumerator ApplyEffects(ExpertItemInfo info, Enemy? enemy)
    {
        float cooldown = PickCooldownSeconds(info);
        // The bonuses of a stacking item add up from pass to pass.
        bool isStacking = false;
        int passCount = info.PassCounts.GetForRarity((int)Item.Rarity);
        // A negative number never reaches 0, so such an item repeats its effects until it is deactivated.
        for (int passesLeft = passCount == 0 ? 1 : passCount; passesLeft != 0 && isActive; passesLeft--)
        {
            bool isLastPass = passesLeft == 1;
            skipsCooldown = false;
            foreach (ExpertItemEffectInfo effect in info.Effects)
            {
                isStacking |= effect.Id == ExpertItemEffectId.StackDamagePercent;
                ApplyEffect(info, effect, cooldown, replace: !isStacking, enemy);
            }
            // Without a cooldown, still wait a frame between passes.
            if (cooldown > 0 && !skipsCooldown)
                yield return RunCooldown(cooldown);
            else if (!isLastPass)
                yield return null;
        }
    }

    IEnumerator RunCooldown(float seconds)
    {
        // Start the cooldown before the tween's first update, because more hits may follow in this frame.
        CooldownBar.Progress = 1;
        cooldownTween = Tween.Value(1, 0, seconds, progress => CooldownBar.Progress = progress, CooldownBar);
        yield return Wait.Seconds(seconds);
        CooldownBar.Progress = 0;
    }

    void ApplyEffect(ExpertItemInfo info, ExpertItemEffectInfo effect, float cooldown, bool replace, Enemy? enemy)
    {
        float value = effect.Values.GetForRarity((int)Item.Rarity);
        if (ExpertEffects.FindStat(effect.Id) is not { } stat)
        {
            chanceStat = null;
            ExpertEffects.ApplyOnce(this, effect.Id, value, enemy);
            return;
        }
        string source = ExpertEffects.GetBonusSource(effect.Id);
        stat.AddBonus(source, value * 0.01f, replace);
        stat.RollInterval = info.SecondsBetweenRolls.GetForRarity((int)Item.Rarity);
        stat.CooldownSeconds = cooldown;
        if (!addedBonuses.Contains((stat, source)))
            addedBonuses.Add((stat, source));
        // A chance has its own cooldown, which starts after each success.
        chanceStat = cooldown > 0 ? stat : null;
        skipsCooldown |= cooldown > 0;
    }

    internal void SkipCooldown() => skipsCooldown = true;

    IEnumerator RunDuration(ExpertItemInfo info)
    {
        IconGroup.Alpha = 1;
        if (DurationSeconds <= 0)
        {
            DurationBar.Progress = 1;
            yield break;
        }
        durationTween = Tween.Value(1, 0, DurationSeconds, progress => DurationBar.Progress = progress, DurationBar);
        yield return Wait.Seconds(DurationSeconds);
        if (info.IsOncePerBattle)
            BattleManager.Instance.ExpertItems.MarkSpent(info.Id);
        EndEffects();
    }

    /// <summary>Deactivates the item and removes its bonuses.</summary>
    public void Deactivate()
    {
        cooldownTween?.Stop();
        cooldownTween = null;
        CooldownBar.Progress = 0;
        Stop(ref effectsRoutine);
        EndEffects();
    }

    void EndEffects()
    {
        if (Item.Info == null)
            return;
        BattleManager.Instance.ExpertItems.CountActiveSeconds(Item.ItemId, (float)(Time.Now - activeSince));
        activeSince = Time.Now;
        ExpertEffects.EndEffects(Item.ItemId);
        durationTween?.Stop();
        durationTween = null;
        chanceStat = null;
        isActive = false;
        DurationBar.Progress = 0;
        IconGroup.Alpha = IdleAlpha;
        foreach ((PlayerStat stat, string source) in addedBonuses)
            stat.RemoveBonus(source);
        addedBonuses.Clear();
        Stop(ref durationRoutine);
    }

    void Stop(ref Routine? routine)
    {
        if (routine != null)
            StopRoutine(routine);
        routine = null;
    }

    protected override void Update()
    {
        if (chanceStat is not { CooldownSeconds: > 0 } stat)
            return;
        if (stat.CooldownSecondsLeft > shownCooldown)
            Flash();
        shownCooldown = stat.CooldownSecondsLeft;
        CooldownBar.Progress = shownCooldown / stat.CooldownSeconds;
    }
}
