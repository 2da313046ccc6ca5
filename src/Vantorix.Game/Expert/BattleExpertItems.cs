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
        if (!battle.Mode.ShipRules.HasCrew)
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
        foreach (ExpertItemConditionId battleEvent in events)
            Report(battleEvent);
    }

    void Restart(ExpertItemHudSlot slot, ExpertItem item)
    {
        slot.Runner.Deactivate();
        slot.Runner.SetItem(item);
        if (item.Info is not { } info || !ExpertConditions.MeetsRequirements(info.Id))
            return;
        awaitedEvents |= slot.Runner.EventMask;
        bool hasDuration = slot.Runner.DurationSeconds > 0;
        if (!hasDuration)
            slot.ShowReady(!IsSpent(info) && IsReady(info, item));
    }

    static bool IsReady(ExpertItemInfo info, ExpertItem item) =>
        info.IsUsefulFor(PlayerController.Instance.CurrentShip)
        && info.ReadyConditions.TrueForAll(condition => ExpertConditions.IsMet(condition, item));

    /// <summary>
    /// Reports an event that may activate items. If <paramref name="forced"/>, they activate whatever their conditions.
    /// </summary>
    /// <param name="battleEvent">One of the conditions that begin with On.</param>
    /// <param name="enemy">The enemy that the event is about, if there is one.</param>
    public static void Report(ExpertItemConditionId battleEvent, bool forced = false, Enemy? enemy = null)
    {
        bool isAwaited = (awaitedEvents & ExpertItemInfo.GetBit(battleEvent)) != 0;
        if ((forced || isAwaited) && BattleManager.HasInstance)
            BattleManager.Instance.ExpertItems.PassToItems(battleEvent, forced, enemy);
    }

    /// <summary>Lets both items react to the event. This can run on every hit.</summary>
    void PassToItems(ExpertItemConditionId battleEvent, bool forced, Enemy? enemy)
    {
        if (!battle.Hud.Exists())
            return;
        foreach (ExpertItemHudSlot? slot in battle.Hud!.ExpertItemSlots)
        {
            if (slot?.Runner.Item.Info is not { } info)
                continue;
            if (forced)
                Activate(slot, info, battleEvent, enemy);
            else if (ConcernsItem(slot.Runner, info, battleEvent, enemy))
                ActivateOrEnd(slot, info, battleEvent, enemy);
        }
    }

    bool ConcernsItem(ExpertItemRunner item, ExpertItemInfo info, ExpertItemConditionId battleEvent, Enemy? enemy)
    {
        bool isAwaited = (item.EventMask & ExpertItemInfo.GetBit(battleEvent)) != 0;
        if (!isAwaited || IsSpent(info))
            return false;
        if (info.ShouldIgnoreBosses && enemy is { IsBossOrPart: true })
            return false;
        // An item that cannot be activated during its cooldown may still have to end.
        return !item.IsOnCooldown || info.ShouldEndWhenConditionFails;
    }

    /// <summary>
    /// Activates the item if all its conditions are met. Otherwise, some items end if they are still active.
    /// </summary>
    static void ActivateOrEnd(
        ExpertItemHudSlot slot,
        ExpertItemInfo info,
        ExpertItemConditionId battleEvent,
        Enemy? enemy
    )
    {
        if (AreConditionsMet(slot.Runner.Item, info, battleEvent))
            Activate(slot, info, battleEvent, enemy);
        else if (info.ShouldEndWhenConditionFails)
            slot.Runner.Deactivate();
    }

    static bool AreConditionsMet(ExpertItem item, ExpertItemInfo info, ExpertItemConditionId battleEvent)
    {
        foreach (ExpertItemConditionInfo condition in info.Conditions)
        {
            if (condition.Id != battleEvent && !ExpertConditions.IsMet(condition, item))
                return false;
        }
        return true;
    }

    static void Activate(ExpertItemHudSlot slot, ExpertItemInfo info, ExpertItemConditionId battleEvent, Enemy? enemy)
    {
        bool isActivated = slot.Runner.TryActivate(info, enemy);
        if (isActivated && battleEvent != ExpertItemConditionId.OnApplyItems)
            slot.Flash();
    }

    bool IsSpent(ExpertItemInfo info) => info.IsOncePerBattle && spentItems.Contains(info.Id);

    public void MarkSpent(ExpertItemId item) => spentItems.AddDistinct(item);

    public ExpertItemHudSlot? FindSlot(ExpertItemId id) => Slots.FirstOrDefault(slot => slot.Runner.Item.ItemId == id);

    /// <summary>
    /// Shows at the position which item has just taken effect. There is only one icon; a new one replaces it.
    /// </summary>
    /// <param name="icon">An icon other than the item's own.</param>
    public void ShowIcon(Vector2 position, ExpertItemId id, float scale, Sprite? icon = null)
    {
        if (!shownIcon.Exists())
            shownIcon = Templates.Create("Battle/ExpertItemIcon").Get<ExpertItemIcon>();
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
            slot.Runner.Deactivate();
        foreach ((ExpertItemId item, float seconds) in activeSeconds)
            AnalyticsManager.Instance.ReportExpertItemUse(item, seconds);
        activeSeconds.Clear();
    }
}
