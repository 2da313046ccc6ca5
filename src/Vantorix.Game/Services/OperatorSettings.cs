using System.Globalization;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>Marks a field whose value the server's operator can change.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class RemoteSettingAttribute(RemoteSettingKey key) : Attribute
{
    public RemoteSettingKey Key { get; } = key;
}

/// <summary>
/// Values that the server's operator can change. Those whose names end in Switch are 1 for on and 0 for off; those that
/// end in Percent are chances. The page of the server's settings, src/Vantorix.Server/Settings/README.md, explains each
/// one by its key.
/// </summary>
public static class OperatorSettings
{
    // These three depend on the player, and the game changes them itself.
    public static int MaxCrystalBonusesPerDay = 1;
    public static int SecondsBetweenEndlessWheels = 180;
    public static int ShipRecommendationPercent;

    // The operator can change the fields below. Their initial values apply until the remote settings are there.

    /// <summary>
    /// How often players usually lose each level before they win it for the first time. The numbers are separated by
    /// commas.
    /// </summary>
    [RemoteSetting(RemoteSettingKey.first_win_avg)]
    public static string UsualTriesByLevelText = "";

    // Revives.

    [RemoteSetting(RemoteSettingKey.time_save_me_count)]
    public static int ReviveChoiceSeconds = 10;

    /// <summary>Whether the first revive is always free for players up to level 4.</summary>
    [RemoteSetting(RemoteSettingKey.on_off_save_me_video_lv4)]
    public static int BeginnerFreeReviveSwitch;

    /// <summary>The chance that the first revive in the campaign is free and nothing else is offered.</summary>
    [RemoteSetting(RemoteSettingKey.rate_only_save_me_video)]
    public static int FreeReviveOnlyPercent;

    /// <summary>Up to this wave, revives never offer a better ship or drones.</summary>
    [RemoteSetting(RemoteSettingKey.wave_dont_show_relife_video)]
    public static int LastWaveWithoutShipOffer = 1;

    [RemoteSetting(RemoteSettingKey.relife_gold_to_crystal_medium)]
    public static int MediumCrystalRevivePercent;

    [RemoteSetting(RemoteSettingKey.relife_gold_to_crystal_hard)]
    public static int HardCrystalRevivePercent;

    [RemoteSetting(RemoteSettingKey.relife_gold_to_crystal_crazy)]
    public static int CrazyCrystalRevivePercent;

    [RemoteSetting(RemoteSettingKey.relife_gold_to_crystal_specialmode)]
    public static int MissionCrystalRevivePercent;

    // Offers after a battle.

    [RemoteSetting(RemoteSettingKey.rate_inapp_endgame_show)]
    public static int ResultOfferPercent = 100;

    [RemoteSetting(RemoteSettingKey.rate_popup_matrix_endgame)]
    public static int MatrixOfferPercent = 20;

    /// <summary>The longest pause between two offers of more gold.</summary>
    [RemoteSetting(RemoteSettingKey.cooldown_video_bonus_gold)]
    public static int MaxSecondsBetweenGoldBonuses = 600;

    // Free rewards and gifts.

    [RemoteSetting(RemoteSettingKey.on_off_free_today)]
    public static int DailyFreeRewardsSwitch = 1;

    [RemoteSetting(RemoteSettingKey.cooldown_FreeGold_Video)]
    public static int SecondsBetweenFreeGold = 1800;

    /// <summary>The pause after claiming something other than gold among the free rewards of the day.</summary>
    [RemoteSetting(RemoteSettingKey.cooldown_First_VideoBonus)]
    public static int SecondsBetweenOtherFreeRewards = 300;

    [RemoteSetting(RemoteSettingKey.on_off_free_gold)]
    public static int FreeGoldSwitch = 1;

    [RemoteSetting(RemoteSettingKey.on_off_invite_friend)]
    public static int FriendInvitationSwitch = 1;

    [RemoteSetting(RemoteSettingKey.time_offline_free_spin)]
    public static int SecondsBetweenFreeSpins = 3600;

    [RemoteSetting(RemoteSettingKey.time_countdowm_energy)]
    public static int SecondsPerEnergy = 120;

    [RemoteSetting(RemoteSettingKey.free_turn_survival)]
    public static int FreeSurvivalTurnsPerDay = 2;

    [RemoteSetting(RemoteSettingKey.rate_DailyGift_X2Reward)]
    public static int DoubledDailyGiftPercent;

    [RemoteSetting(RemoteSettingKey.rate_DailyTask_X2Reward)]
    public static int DoubledDailyQuestPercent;

    /// <summary>Whether the best daily gifts can be doubled, too.</summary>
    [RemoteSetting(RemoteSettingKey.on_off_DailyGift_X2Reward_HotItem)]
    public static int BestGiftDoublingSwitch;

    [RemoteSetting(RemoteSettingKey.rate_Weeky_X2Reward)]
    public static int DoubledHuntPercent;

    [RemoteSetting(RemoteSettingKey.rate_Spin_X2Reward)]
    public static int DoubledSpinPercent;

    // Everything else.

    [RemoteSetting(RemoteSettingKey.unlock_endless_level)]
    public static int EndlessUnlockLevel = 10;

    [RemoteSetting(RemoteSettingKey.on_off_grateful)]
    public static int ThankYouOfferSwitch = 1;

    [RemoteSetting(RemoteSettingKey.time_grateful)]
    public static int ThankYouOfferHours = 24;

    [RemoteSetting(RemoteSettingKey.sync_data_capping)]
    public static int SecondsBetweenCloudSaves = 300;

    /// <summary>
    /// Copies each remote setting into the field that is marked with its key. Called whenever the home screen starts.
    /// </summary>
    public static void ReadRemoteSettings()
    {
        IEnumerable<FieldInfo> fields = new[] { typeof(OperatorSettings), typeof(PlayerSegments) }.SelectMany(
            static type => type.GetFields(BindingFlags.Public | BindingFlags.Static)
        );
        foreach (FieldInfo field in fields)
        {
            if (field.GetCustomAttribute<RemoteSettingAttribute>() is { } setting)
                field.SetValue(null, ReadRemoteValue(setting.Key, field.FieldType));
        }
        CalculateTryLimits();
    }

    static object ReadRemoteValue(RemoteSettingKey key, Type type)
    {
        RemoteSettings remote = RemoteSettings.Instance;
        if (type == typeof(int))
            return remote.GetInt(key);
        if (type == typeof(float))
            return remote.GetFloat(key);
        return remote.GetString(key);
    }

    /// <summary>
    /// Calculates how many tries at a level make the player an expert or a novice; see <see cref="PlayerSegments"/>.
    /// Each limit is a multiple of the usual tries. Entries that are not numbers count as 0.
    /// </summary>
    static void CalculateTryLimits()
    {
        string[] entries = UsualTriesByLevelText.Split(',');
        for (int level = 0; level < Math.Min(entries.Length, PlayerSegments.UsualTriesByLevel.Length); level++)
        {
            _ = float.TryParse(entries[level], CultureInfo.InvariantCulture, out float tries);
            PlayerSegments.UsualTriesByLevel[level] = tries;
            PlayerSegments.Expert2TryLimits[level] = tries * PlayerSegments.Expert2TryFactor;
            PlayerSegments.Expert1TryLimits[level] = tries * PlayerSegments.Expert1TryFactor;
            PlayerSegments.Novice1TryLimits[level] = tries * PlayerSegments.Novice1TryFactor;
            PlayerSegments.Novice2TryLimits[level] = tries * PlayerSegments.Novice2TryFactor;
        }
    }
}
