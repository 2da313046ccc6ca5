using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Activates the two expert items of the current ship when their conditions are met. Each change of ship and each
/// revive restarts both.
/// </summary>
public partial class BattleManager
{
    const float ExpertItemRestartDelay = 0.1f;

    /// <summary>Seconds from the start of a wave until its enemies have arrived.</summary>
    const float ExpertItemWaveStartDelay = 5;

    /// <summary>
    /// The events that can activate an equipped item, one bit each. Most events concern no item, above all the many
    /// hits, so they are filtered out early.
    /// </summary>
    static ulong awaitedExpertEvents;

    readonly List<ExpertItemConditionId> pendingExpertEvents = [];
    readonly List<ExpertItemId> spentExpertItems = [];
    Routine? waveStartReportRoutine;

    IEnumerable<ExpertItemHudSlot> ExpertHudSlots =>
        Hud.Exists() ? Hud!.ExpertItemSlots.OfType<ExpertItemHudSlot>() : [];

    public bool IsExpertItemSpent(ExpertItemInfo info) => info.IsOncePerBattle && spentExpertItems.Contains(info.Id);

    /// <summary>Called after the ship has changed, to restart the items.</summary>
    public void RestartItemsOfNewShip() => RestartExpertItemsSoon();

    /// <summary>
    /// Restarts the items after a short delay, so that the ship is ready. Further calls in the meantime only add their
    /// events.
    /// </summary>
    public void RestartExpertItemsSoon(params ExpertItemConditionId[] events)
    {
        if (!HasExpertItems)
            return;
        bool isScheduled = pendingExpertEvents.Count > 0;
        if (!isScheduled)
        {
            pendingExpertEvents.AddRange([
                ExpertItemConditionId.OnApplyItems,
                ExpertItemConditionId.OnPowerChange,
                ExpertItemConditionId.OnShipSwitch,
            ]);
            CallLater(RestartExpertItems, ExpertItemRestartDelay);
        }
        pendingExpertEvents.AddRange(events);
    }

    void RestartExpertItems()
    {
        ExpertItemConditionId[] events = [.. pendingExpertEvents.Distinct()];
        pendingExpertEvents.Clear();
        ExpertItemGoldBonus = 0;
        int shipRank = Inventory.GetExpertRank(PlayerController.Instance.CurrentShipIndex + 1);
        ExpertRankDamageFactor = 1 + 0.01f * Inventory.DamagePercentPerExpertRank * shipRank;
        awaitedExpertEvents = 0;
        ExpertItem[] items = ExpertItemCatalog.Instance.EquippedItems;
        foreach ((ExpertItemHudSlot slot, ExpertItem item) in ExpertHudSlots.Zip(items))
            RestartExpertItem(slot, item);
        foreach (ExpertItemConditionId expertEvent in events)
            ReportExpertEvent(expertEvent);
    }

    void RestartExpertItem(ExpertItemHudSlot slot, ExpertItem item)
    {
        slot.Deactivate();
        slot.SetItem(item);
        if (item.Info is not { } info || !ExpertConditions.HasCrewFor(info.Id))
            return;
        awaitedExpertEvents |= slot.TriggerMask;
        bool hasDuration = info.DurationSeconds.At((int)item.Rarity) > 0;
        if (hasDuration)
            return;
        bool isReady =
            !IsExpertItemSpent(info)
            && info.ReadyConditions.TrueForAll(condition => IsExpertConditionMet(item, condition));
        slot.ShowReady(isReady);
    }

    /// <summary>
    /// Reports an event that may activate items. If <paramref name="forced"/>, they activate whatever their conditions.
    /// </summary>
    /// <param name="enemy">The enemy that the event is about, if there is one.</param>
    public static void ReportExpertEvent(ExpertItemConditionId trigger, bool forced = false, Enemy? enemy = null)
    {
        bool isAwaited = (awaitedExpertEvents & ExpertItemInfo.BitOf(trigger)) != 0;
        if ((forced || isAwaited) && HasInstance)
            Instance.ActivateExpertItems(trigger, forced, enemy);
    }

    void ActivateExpertItems(ExpertItemConditionId trigger, bool forced, Enemy? enemy)
    {
        if (!Hud.Exists())
            return;
        foreach (ExpertItemHudSlot? slot in Hud!.ExpertItemSlots)
        {
            if (slot?.Item.Info is not { } info)
                continue;
            if (!forced && !CanActivateExpertItem(slot, info, trigger, enemy))
                continue;
            bool isActivated = slot.Activate(info, enemy);
            if (isActivated && trigger != ExpertItemConditionId.OnApplyItems)
                slot.Flash();
        }
    }

    /// <summary>Returns whether the event activates the item. This can run on every hit.</summary>
    bool CanActivateExpertItem(ExpertItemHudSlot slot, ExpertItemInfo info, ExpertItemConditionId trigger, Enemy? enemy)
    {
        bool isTriggered = (slot.TriggerMask & ExpertItemInfo.BitOf(trigger)) != 0;
        if (!isTriggered || IsExpertItemSpent(info))
            return false;
        if (info.ShouldIgnoreBosses && enemy is { IsBossOrPart: true })
            return false;
        // During its cooldown, an item has nothing to do unless a failed condition would end it.
        if (slot.IsOnCooldown && !info.ShouldEndWhenConditionFails)
            return false;
        foreach (ExpertItemConditionInfo condition in info.Conditions)
        {
            if (condition.Id == trigger || IsExpertConditionMet(slot.Item, condition))
                continue;
            if (info.ShouldEndWhenConditionFails)
                slot.Deactivate();
            return false;
        }
        return true;
    }

    static bool IsExpertConditionMet(ExpertItem item, ExpertItemConditionInfo condition) =>
        ExpertConditions.IsMet(condition, item);

    public void MarkExpertItemSpent(ExpertItemId itemId) => spentExpertItems.AddDistinct(itemId);

    public static ExpertItemHudSlot? FindExpertItemSlot(ExpertItemId id) =>
        HasInstance ? Instance.ExpertHudSlots.FirstOrDefault(slot => slot.Item.ItemId == id) : null;

    /// <summary>
    /// Reports a new wave to the items: at once, and again a few seconds later, when the enemies have arrived. Also
    /// counts the waves since the last ship was dropped, which is the condition of an item.
    /// </summary>
    public void ReportWaveToExpertItems(int waveIndex)
    {
        if (!HasDroppedShipInWave)
            WavesWithoutShipDrop++;
        HasDroppedShipInWave = false;
        if (waveStartReportRoutine != null)
            StopRoutine(waveStartReportRoutine);
        waveStartReportRoutine = StartRoutine(ReportWaveStartLater());
        ReportExpertEvent(ExpertItemConditionId.OnWaveStartInstant);
    }

    static IEnumerator ReportWaveStartLater()
    {
        yield return Wait.Seconds(ExpertItemWaveStartDelay);
        ReportExpertEvent(ExpertItemConditionId.OnWaveStart);
    }

    /// <summary>Seconds for which each item was active in this battle, for the statistics.</summary>
    readonly Dictionary<ExpertItemId, float> expertItemSeconds = [];

    public void RecordExpertItemUsage(ExpertItemId itemId, float duration) =>
        expertItemSeconds[itemId] = expertItemSeconds.GetValueOrDefault(itemId) + duration;

    public void EndAndReportExpertItems()
    {
        if (IsTrial)
            return;
        foreach (ExpertItemHudSlot slot in ExpertHudSlots)
            slot.Deactivate();
        foreach ((ExpertItemId item, float seconds) in expertItemSeconds)
            AnalyticsManager.Instance.ReportExpertItemUse(item, seconds);
        expertItemSeconds.Clear();
    }
}
