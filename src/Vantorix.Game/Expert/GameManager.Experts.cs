using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The two expert items of the flown ship: the battle tells what happens, and an item whose conditions hold acts for its time.
/// Each change of ship and each revive takes both up anew.
/// </summary>
public partial class GameManager
{
    const float BeforeApplying = 0.1f, AfterWaveStart = 5;

    /// <summary>The moments that an equipped item waits for, a bit each. Most of what happens is heard by nobody, every hit above all.</summary>
    static ulong heard;

    readonly List<ExpertItem_ConditionId> applying = [];
    readonly List<ExpertItemId> ei_onceTriggeredItems = [];
    Routine? corDelayTriggerOWS;

    IEnumerable<ExpertItemHUDSlot> ExpertSlots => hud.IsAlive() ? hud!.expertItems.OfType<ExpertItemHUDSlot>() : [];

    public bool IsSpent(ExpertItemInfo info) => info.triggerOnce && ei_onceTriggeredItems.Contains(info.itemId);

    /// <summary>The ship has changed, and its items with it.</summary>
    public void OnShipSwitched() => ApplyExpertItems();

    /// <summary>Shortly after, so that the ship is ready. Requests that come meanwhile are met together.</summary>
    public void ApplyExpertItems(params ExpertItem_ConditionId[] injectTriggers)
    {
        if (!expertItemsEnabled)
            return;
        bool isUnderWay = applying.Count > 0;
        if (!isUnderWay)
            applying.AddRange([ExpertItem_ConditionId.OnApplyItems, ExpertItem_ConditionId.OnPowerChange, ExpertItem_ConditionId.OnShipSwitch]);
        applying.AddRange(injectTriggers);
        if (!isUnderWay)
            Invoke(ActualApplyExpertItems, BeforeApplying);
    }

    void ActualApplyExpertItems()
    {
        ExpertItem_ConditionId[] triggers = [.. applying.Distinct()];
        applying.Clear();
        expertItemGoldBonus = 0;
        expertItemEquipDmgMult = 1 + 0.01f * Inventory.DamageOfRank * Inventory.GetUnlockRank(PlayerController.Instance.typeBull + 1);
        heard = 0;
        foreach ((ExpertItemHUDSlot slot, ExpertItem item) in ExpertSlots.Zip(MGExpertItemManager.instance.equippedExpertItems))
        {
            slot.DeactivateSlot();
            slot.SetItem(item);
            if (item.info is not { } info || !ExpertConditions.HasCrewFor(info.itemId))
                continue;
            heard |= slot.Triggers;
            if (info.duration.At((int)item.rarity) <= 0)
                slot.ShowReady(!IsSpent(info) && info.applyConditions.TrueForAll(condition => Holds(item, condition)));
        }
        foreach (ExpertItem_ConditionId trigger in triggers)
            ExpertItem_OnConditionTriggered(trigger, false, null);
    }

    /// <summary>Something happened that an item may wait for. Forced, the equipped items act whatever their conditions say.</summary>
    public static void ExpertItem_OnConditionTriggered(ExpertItem_ConditionId trigger, bool forced, Enemy? enemy)
    {
        if ((forced || (heard & 1UL << (int)trigger) != 0) && hasInstance)
            Instance.Tell(trigger, forced, enemy);
    }

    void Tell(ExpertItem_ConditionId trigger, bool forced, Enemy? enemy)
    {
        if (!hud.IsAlive())
            return;
        foreach (ExpertItemHUDSlot? slot in hud!.expertItems)
        {
            if (slot?.eItem.info is { } info && (forced || Accepts(slot, info, trigger, enemy)) && slot.Activate(info, enemy) && trigger != ExpertItem_ConditionId.OnApplyItems)
                slot.Flash();
        }
    }

    /// <summary>Every hit may ask this.</summary>
    bool Accepts(ExpertItemHUDSlot slot, ExpertItemInfo info, ExpertItem_ConditionId trigger, Enemy? enemy)
    {
        if ((slot.Triggers & 1UL << (int)trigger) == 0 || (slot.IsResting && !info.revokeOnFailCond) || IsSpent(info) || (info.sparesBosses && enemy is { boss: true }))
            return false;
        foreach (ExpertItem_ConditionInfo condition in info.conditions)
        {
            if (condition.id == trigger || Holds(slot.eItem, condition))
                continue;
            if (info.revokeOnFailCond)
                slot.DeactivateSlot();
            return false;
        }
        return true;
    }

    static bool Holds(ExpertItem item, ExpertItem_ConditionInfo condition) => ExpertConditions.Holds(condition, item);

    public void EI_MarkOnceTriggered(ExpertItemId itemId) => ei_onceTriggeredItems.AddDistinct(itemId);

    public static ExpertItemHUDSlot? GetExpertItemSlot(ExpertItemId id) =>
        hasInstance ? Instance.ExpertSlots.FirstOrDefault(slot => slot.eItem.itemId == id) : null;

    /// <summary>A wave begins: told at once, and again when it has come in.</summary>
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
        yield return Wait.Seconds(AfterWaveStart);
        ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnWaveStart, false, null);
    }

    readonly Dictionary<ExpertItemId, float> expertItemUsage = [];

    public void RecordExpertItemUsage(ExpertItemId itemId, float duration) =>
        expertItemUsage[itemId] = expertItemUsage.GetValueOrDefault(itemId) + duration;

    public void ReportExpertItemUsage()
    {
        if (isTrial)
            return;
        foreach (ExpertItemHUDSlot slot in ExpertSlots)
            slot.DeactivateSlot();
        foreach ((ExpertItemId item, float seconds) in expertItemUsage)
            AnalyticsManager.Instance.UseExpertItem(item, seconds);
        expertItemUsage.Clear();
    }
}
