using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Activates the two expert items of the current ship when their conditions are met. Each change of ship and each
/// revive restarts both.
/// </summary>
public partial class GameManager
{
    /// <summary>Seconds until the items restart, and until a new wave is reported to them again.</summary>
    const float ExpertItemRestartDelay = 0.1f;
    const float WaveStartTriggerDelay = 5;

    /// <summary>
    /// The events that can activate an equipped item, one bit each. Most events concern no item, above all the many
    /// hits, so they are filtered out early.
    /// </summary>
    static ulong awaitedTriggers;

    readonly List<ExpertItem_ConditionId> pendingTriggers = [];
    readonly List<ExpertItemId> ei_onceTriggeredItems = [];
    Routine? corDelayTriggerOWS;

    IEnumerable<ExpertItemHUDSlot> ExpertHudSlots => hud.IsAlive() ? hud!.expertItems.OfType<ExpertItemHUDSlot>() : [];

    public bool IsExpertItemSpent(ExpertItemInfo info) =>
        info.triggerOnce && ei_onceTriggeredItems.Contains(info.itemId);

    /// <summary>Called after the ship has changed, to restart the items.</summary>
    public void OnShipSwitched() => ApplyExpertItems();

    /// <summary>
    /// Restarts the items after a short delay, so that the ship is ready. Further calls in the meantime only add their
    /// events.
    /// </summary>
    public void ApplyExpertItems(params ExpertItem_ConditionId[] injectTriggers)
    {
        if (!expertItemsEnabled)
            return;
        bool isScheduled = pendingTriggers.Count > 0;
        if (!isScheduled)
            pendingTriggers.AddRange([
                ExpertItem_ConditionId.OnApplyItems,
                ExpertItem_ConditionId.OnPowerChange,
                ExpertItem_ConditionId.OnShipSwitch,
            ]);
        pendingTriggers.AddRange(injectTriggers);
        if (!isScheduled)
            Invoke(ActualApplyExpertItems, ExpertItemRestartDelay);
    }

    void ActualApplyExpertItems()
    {
        ExpertItem_ConditionId[] triggers = [.. pendingTriggers.Distinct()];
        pendingTriggers.Clear();
        expertItemGoldBonus = 0;
        int shipRank = Inventory.GetUnlockRank(PlayerController.Instance.typeBull + 1);
        expertItemEquipDmgMult = 1 + 0.01f * Inventory.DamagePerRank * shipRank;
        awaitedTriggers = 0;
        foreach (
            (ExpertItemHUDSlot slot, ExpertItem item) in ExpertHudSlots.Zip(
                MGExpertItemManager.instance.equippedExpertItems
            )
        )
        {
            slot.DeactivateSlot();
            slot.SetItem(item);
            if (item.info is not { } info || !ExpertConditions.HasCrewFor(info.itemId))
                continue;
            awaitedTriggers |= slot.Triggers;
            if (info.duration.At((int)item.rarity) > 0)
                continue;
            bool isReady =
                !IsExpertItemSpent(info)
                && info.applyConditions.TrueForAll(condition => IsConditionMet(item, condition));
            slot.ShowReady(isReady);
        }
        foreach (ExpertItem_ConditionId trigger in triggers)
            ExpertItem_OnConditionTriggered(trigger, false, null);
    }

    /// <summary>
    /// Reports an event that may activate items. If <paramref name="forced"/>, they activate whatever their conditions.
    /// </summary>
    public static void ExpertItem_OnConditionTriggered(ExpertItem_ConditionId trigger, bool forced, Enemy? enemy)
    {
        if ((forced || (awaitedTriggers & 1UL << (int)trigger) != 0) && hasInstance)
            Instance.TriggerExpertItems(trigger, forced, enemy);
    }

    void TriggerExpertItems(ExpertItem_ConditionId trigger, bool forced, Enemy? enemy)
    {
        if (!hud.IsAlive())
            return;
        foreach (ExpertItemHUDSlot? slot in hud!.expertItems)
        {
            if (slot?.eItem.info is not { } info)
                continue;
            if (!forced && !CanActivate(slot, info, trigger, enemy))
                continue;
            bool isActivated = slot.Activate(info, enemy);
            if (isActivated && trigger != ExpertItem_ConditionId.OnApplyItems)
                slot.Flash();
        }
    }

    /// <summary>Returns whether the event activates the item. This can run on every hit.</summary>
    bool CanActivate(ExpertItemHUDSlot slot, ExpertItemInfo info, ExpertItem_ConditionId trigger, Enemy? enemy)
    {
        if (
            (slot.Triggers & 1UL << (int)trigger) == 0
            || (slot.IsOnCooldown && !info.revokeOnFailCond)
            || IsExpertItemSpent(info)
            || (info.sparesBosses && enemy is { boss: true })
        )
            return false;
        foreach (ExpertItem_ConditionInfo condition in info.conditions)
        {
            if (condition.id == trigger || IsConditionMet(slot.eItem, condition))
                continue;
            if (info.revokeOnFailCond)
                slot.DeactivateSlot();
            return false;
        }
        return true;
    }

    static bool IsConditionMet(ExpertItem item, ExpertItem_ConditionInfo condition) =>
        ExpertConditions.IsMet(condition, item);

    public void EI_MarkOnceTriggered(ExpertItemId itemId) => ei_onceTriggeredItems.AddDistinct(itemId);

    public static ExpertItemHUDSlot? GetExpertItemSlot(ExpertItemId id) =>
        hasInstance ? Instance.ExpertHudSlots.FirstOrDefault(slot => slot.eItem.itemId == id) : null;

    /// <summary>
    /// Reports a new wave to the items: at once, and again a few seconds later, when the enemies have arrived.
    /// </summary>
    public void OnLevelWaveChanged(int waveIndex)
    {
        if (!droppedShipInWave)
            numWavesNoShip++;
        droppedShipInWave = false;
        if (corDelayTriggerOWS != null)
            StopRoutine(corDelayTriggerOWS);
        corDelayTriggerOWS = StartRoutine(DelayTriggerOnWaveStart());
        ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnWaveStartInstant, false, null);
    }

    static IEnumerator DelayTriggerOnWaveStart()
    {
        yield return Wait.Seconds(WaveStartTriggerDelay);
        ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnWaveStart, false, null);
    }

    readonly Dictionary<ExpertItemId, float> expertItemUsage = [];

    public void RecordExpertItemUsage(ExpertItemId itemId, float duration) =>
        expertItemUsage[itemId] = expertItemUsage.GetValueOrDefault(itemId) + duration;

    public void ReportExpertItemUsage()
    {
        if (isTrial)
            return;
        foreach (ExpertItemHUDSlot slot in ExpertHudSlots)
            slot.DeactivateSlot();
        foreach ((ExpertItemId item, float seconds) in expertItemUsage)
            AnalyticsManager.Instance.UseExpertItem(item, seconds);
        expertItemUsage.Clear();
    }
}
