/*
 * Maps expert items to the reward types of their pieces through one dictionary, which serves all
 * the lookups here. One member lists its keys, one reads it from item to reward, and one searches
 * it from reward to item. An item without a row is therefore missing from the list and from both
 * lookups.
 */
namespace Vantorix.Game;

/// <summary>
/// All expert items that players can get, each with the <see cref="RewardType"/> under which its pieces are granted.
/// </summary>
public static class ExpertItemRewards
{
    /// <summary>Do not change the order: boards, save files and rewards refer to these items by position.</summary>
    static readonly Dictionary<ExpertItemId, RewardType> RewardsByExpertItem = new()
    {
        [ExpertItemId.Amplifier] = RewardType.ExpertAmplifier,
        [ExpertItemId.HeatSeeker] = RewardType.ExpertHeatSeeker,
        [ExpertItemId.DroneRadar] = RewardType.ExpertDroneRadar,
        [ExpertItemId.TrapDefender] = RewardType.ExpertTrapDefender,
        [ExpertItemId.ShieldBreaker] = RewardType.ExpertShieldBreaker,
        [ExpertItemId.Deflector] = RewardType.ExpertDeflector,
        [ExpertItemId.CriticalSensor] = RewardType.ExpertCriticalSensor,
        [ExpertItemId.FocusedBeam] = RewardType.ExpertFocusedBeam,
        [ExpertItemId.SubzeroEmitter] = RewardType.ExpertSubzeroEmitter,
        [ExpertItemId.Headhunter] = RewardType.ExpertHeadhunter,
        [ExpertItemId.DeathRay] = RewardType.ExpertDeathRay,
        [ExpertItemId.DefenceMatrix] = RewardType.ExpertPointDefence,
        [ExpertItemId.PhoenixRise] = RewardType.ExpertPhoenixRise,
        [ExpertItemId.PowerSaver] = RewardType.ExpertPowerSaver,
        [ExpertItemId.Scavenger] = RewardType.ExpertScavenger,
        [ExpertItemId.CarrierUplink] = RewardType.ExpertCarrierUplink,
        [ExpertItemId.PowerConverter] = RewardType.ExpertPowerConverter,
        [ExpertItemId.MissileBarrage] = RewardType.ExpertMissileBarrage,
        [ExpertItemId.Charger] = RewardType.ExpertCharger,
        [ExpertItemId.Chronoshpere] = RewardType.ExpertChronosphere,
        [ExpertItemId.ZorvaneCore] = RewardType.ExpertZorvaneCore,
        [ExpertItemId.Bomberman] = RewardType.ExpertBomberman,
        [ExpertItemId.PredatorCore] = RewardType.ExpertPredatorCore,
        [ExpertItemId.ChampionSquad] = RewardType.ExpertChampionSquad,
    };

    /// <summary>
    /// Built once from the keys, which come out in the order of the rows above because none is ever
    /// removed. Static initializers run from top to bottom, so this must stay below the dictionary.
    /// Callers share this one array, so a write to it would reach them all.
    /// </summary>
    public static ExpertItemId[] All { get; } = [.. RewardsByExpertItem.Keys];

    /// <summary>
    /// An item without a row gives the default RewardType instead of an exception.
    /// </summary>
    public static RewardType GetReward(ExpertItemId item) => RewardsByExpertItem.GetValueOrDefault(item);

    /// <summary>
    /// Scans the rows, because the dictionary is keyed by item. Without a match, the result is the
    /// key of an empty pair, which is the default ExpertItemId.
    /// </summary>
    public static ExpertItemId FindItem(RewardType reward) =>
        RewardsByExpertItem.FirstOrDefault(row => row.Value == reward).Key;
}
