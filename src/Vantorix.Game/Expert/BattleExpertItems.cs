using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Activates the two expert items of the current ship when their conditions are met. Each change of ship and each
/// revive restarts both.
/// </summary>
public sealed class BattleExpertItems(BattleManager battle)
{
    const float RestartDelay = 0.1f;

    /// <summary>Seconds from the start of a wave until its enemies have arrived.</summary>
    const float WaveStartDelay = 5;

    /// <summary>
    /// The events that can activate an equipped item, one bit each. Most events concern no item, above all the many
    /// hits, so they are filtered out early.
    /// </summary>
    static ulong awaitedEvents;

    readonly List<ExpertItemConditionId> pendingEvents = [];
    readonly List<ExpertItemId> spentItems = [];

    /// <summary>Seconds for which each item was active in this battle, for the statistics.</summary>
    readonly Dictionary<ExpertItemId, float> activeSeconds = [];
    Routine? waveStartRoutine;
    ExpertItemIcon? shownIcon;
    bool hasDroppedShipInWave = true;

    /// <summary>The number of waves since a ship was last dropped, which is the condition of an item.</summary>
    public int WavesWithoutShip { get; internal set; }

    public Pickup? LastDroppedPickup { get; internal set; }

    /// <summary>
    /// Gold that the equipped items add to what the battle pays. Each restart of the items resets it.
    /// </summary>
    public float GoldBonus { get; set; }

    IEnumerable<ExpertItemHudSlot> Slots =>
        battle.Hud.Exists() ? battle.Hud!.ExpertItemSlots.OfType<ExpertItemHudSlot>() : [];

    /// <summary>
    /// Restarts the items after a short delay, so that the ship is ready. Further calls in the meantime only add their
    /// events.
    /// </summary>
    public void RestartSoon(params ExpertItemConditionId[] events)
    {
        if (!battle.Mode.Ship.HasCrew)
            return;
        bool isScheduled = pendingEvents.Count > 0;
        if (!isScheduled)
        {
            pendingEvents.AddRange([
                ExpertItemConditionId.OnApplyItems,
                ExpertItemConditionId.OnPowerChange,
                ExpertItemConditionId.OnShipSwitch,
            ]);
            battle.CallLater(Restart, RestartDelay);
        }
        pendingEvents.AddRange(events);
    }

    void Restart()
    {
        ExpertItemConditionId[] events = [.. pendingEvents.Distinct()];
        pendingEvents.Clear();
        GoldBonus = 0;
        int shipRank = Inventory.GetExpertRank(PlayerController.Instance.CurrentShip);
        battle.Stats.ExpertRankFactor = 1 + 0.01f * Inventory.DamagePercentPerExpertRank * shipRank;
        awaitedEvents = 0;
        ExpertItem[] items = ExpertItemCatalog.Instance.EquippedItems;
        foreach ((ExpertItemHudSlot slot, ExpertItem item) in Slots.Zip(items))
            Restart(slot, item);
        foreach (ExpertItemConditionId expertEvent in events)
            Report(expertEvent);
    }

    void Restart(ExpertItemHudSlot slot, ExpertItem item)
    {
        slot.Deactivate();
        slot.SetItem(item);
        if (item.Info is not { } info || !ExpertConditions.MeetsRequirements(info.Id))
            return;
        awaitedEvents |= slot.TriggerMask;
        bool hasDuration = info.DurationSeconds.GetForRarity((int)item.Rarity) > 0;
        if (hasDuration)
            return;
        bool isReady =
            !IsSpent(info) && info.ReadyConditions.TrueForAll(condition => ExpertConditions.IsMet(condition, item));
        slot.SetReady(isReady);
    }

    /// <summary>
    /// Reports an event that may activate items. If <paramref name="forced"/>, they activate whatever their conditions.
    /// </summary>
    /// <param name="enemy">The enemy that the event is about, if there is one.</param>
    public static void Report(ExpertItemConditionId trigger, bool forced = false, Enemy? enemy = null)
    {
        bool isAwaited = (awaitedEvents & ExpertItemInfo.GetBit(trigger)) != 0;
        if ((forced || isAwaited) && BattleManager.HasInstance)
            BattleManager.Instance.ExpertItems.Activate(trigger, forced, enemy);
    }

    void Activate(ExpertItemConditionId trigger, bool forced, Enemy? enemy)
    {
        if (!battle.Hud.Exists())
            return;
        foreach (ExpertItemHudSlot? slot in battle.Hud!.ExpertItemSlots)
        {
            if (slot?.Item.Info is not { } info)
                continue;
            if (!forced && !CanActivate(slot, info, trigger, enemy))
                continue;
            bool isActivated = slot.TryActivate(info, enemy);
            if (isActivated && trigger != ExpertItemConditionId.OnApplyItems)
                slot.Flash();
        }
    }

    /// <summary>
    /// Returns whether the event activates the item. Some items end here, because one of their conditions is no longer
    /// met. This can run on every hit.
    /// </summary>
    bool CanActivate(ExpertItemHudSlot slot, ExpertItemInfo info, ExpertItemConditionId trigger, Enemy? enemy)
    {
        bool isTriggered = (slot.TriggerMask & ExpertItemInfo.GetBit(trigger)) != 0;
        if (!isTriggered || IsSpent(info))
            return false;
        if (info.ShouldIgnoreBosses && enemy is { IsBossOrPart: true })
            return false;
        // During its cooldown, an item has nothing to do unless a failed condition would end it.
        if (slot.IsOnCooldown && !info.ShouldEndWhenConditionFails)
            return false;
        foreach (ExpertItemConditionInfo condition in info.Conditions)
        {
            if (condition.Id == trigger || ExpertConditions.IsMet(condition, slot.Item))
                continue;
            if (info.ShouldEndWhenConditionFails)
                slot.Deactivate();
            return false;
        }
        return true;
    }

    bool IsSpent(ExpertItemInfo info) => info.IsOncePerBattle && spentItems.Contains(info.Id);

    public void MarkSpent(ExpertItemId item) => spentItems.AddDistinct(item);

    public ExpertItemHudSlot? FindSlot(ExpertItemId id) => Slots.FirstOrDefault(slot => slot.Item.ItemId == id);

    /// <summary>
    /// Shows at the position which item has just taken effect. There is only one icon; a new one replaces it.
    /// </summary>
    /// <param name="icon">An icon other than the item's own.</param>
    public void ShowIcon(Vector2 position, ExpertItemId id, float scale, Sprite? icon = null)
    {
        if (!shownIcon.Exists())
            shownIcon = Templates.Create("Battle/ItemEffect").Get<ExpertItemIcon>();
        FindSlot(id)?.Flash();
        shownIcon?.Show(position, icon ?? ExpertItemCatalog.FindInfo(id)?.Icon, scale);
    }

    /// <summary>Remembers a dropped pickup, because some items depend on it.</summary>
    public void OnPickupDropped(Pickup pickup, bool isShip)
    {
        LastDroppedPickup = pickup;
        if (!isShip)
            return;
        WavesWithoutShip = 0;
        hasDroppedShipInWave = true;
    }

    /// <summary>
    /// Reports a new wave to the items: at once, and again a few seconds later, when the enemies have arrived.
    /// </summary>
    public void OnWaveStarted()
    {
        if (!hasDroppedShipInWave)
            WavesWithoutShip++;
        hasDroppedShipInWave = false;
        if (waveStartRoutine != null)
            battle.StopRoutine(waveStartRoutine);
        waveStartRoutine = battle.StartRoutine(ReportWaveStartLater());
        Report(ExpertItemConditionId.OnWaveStartInstant);
    }

    static IEnumerator ReportWaveStartLater()
    {
        yield return Wait.Seconds(WaveStartDelay);
        Report(ExpertItemConditionId.OnWaveStart);
    }

    public void CountActiveSeconds(ExpertItemId item, float seconds) =>
        activeSeconds[item] = activeSeconds.GetValueOrDefault(item) + seconds;

    /// <summary>Ends all items after the battle, and reports how long each was active.</summary>
    public void EndAndReport()
    {
        if (battle.Mode.IsTrial)
            return;
        foreach (ExpertItemHudSlot slot in Slots)
            slot.Deactivate();
        foreach ((ExpertItemId item, float seconds) in activeSeconds)
            AnalyticsManager.Instance.ReportExpertItemUse(item, seconds);
        activeSeconds.Clear();
    }
}
