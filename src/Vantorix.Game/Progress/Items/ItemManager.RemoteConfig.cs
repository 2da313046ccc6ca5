/*
 * Overwrites the game's tunable static fields with values from the remote config.
 * ApplyRemoteConfig finds the fields by reflection through RemoteSettingAttribute, and
 * ReadRemoteValue picks the reader that suits the field's type. Afterwards, FillFirstWinBands
 * derives the per-level limits by which the player's skill is judged, so it depends on the fields
 * just set. A new setting needs only a public static field with the attribute, and it may be
 * declared in any part of ItemManager.
 */
using System.Globalization;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>The server's operator can change this value.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class RemoteSettingAttribute(RemoteConfigKey key) : Attribute
{
    /// <summary>
    /// This key alone links a field to its setting. Field names play no role and may differ from
    /// it, as with rateInappPopupEndgame.
    /// </summary>
    public RemoteConfigKey Key { get; } = key;
}

public partial class ItemManager
{
    /// <summary>
    /// Copies the remote settings into the fields marked with them. Called whenever the home screen starts.
    /// </summary>
    public static void ApplyRemoteConfig()
    {
        // Only public static fields are searched, so the attribute has no effect on a private one.
        foreach (FieldInfo field in typeof(ItemManager).GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            if (field.GetCustomAttribute<RemoteSettingAttribute>() is { } setting)
                field.SetValue(null, ReadRemoteValue(setting.Key, field.FieldType));
        }
        // Has to follow the loop, because it reads first_win_default and the four rates that the
        // loop may have replaced.
        FillFirstWinBands();
    }

    /// <summary>
    /// Any type other than int and float is read as a string, so a marked field must have one of
    /// these three types. For another type, such as bool, SetValue would throw on the string.
    /// </summary>
    static object ReadRemoteValue(RemoteConfigKey key, Type type)
    {
        RemoteConfigManager remote = RemoteConfigManager.Instance;
        if (type == typeof(int))
            return remote.GetIntValue(key);
        if (type == typeof(float))
            return remote.GetFloatValue(key);
        return remote.GetStringValue(key);
    }

    /// <summary>Entries that are not numbers count as 0.</summary>
    static void FillFirstWinBands()
    {
        string[] entries = first_win_default.Split(',');
        // Stops at the shorter of the two: surplus entries are dropped, and levels without an
        // entry keep the limits they had.
        for (int level = 0; level < Math.Min(entries.Length, first_win_level.Length); level++)
        {
            // The invariant culture makes the point the decimal separator whatever the player's
            // system uses. A failed parse sets tries to 0, which is why the result can be
            // discarded.
            _ = float.TryParse(entries[level], CultureInfo.InvariantCulture, out float tries);
            first_win_level[level] = tries;
            // With the built-in rates, an entry of 5 gives the limits 1, 3, 4.5 and 6, in the
            // order min, min2, max, max2.
            first_win_level_min[level] = tries * first_win_rate_min;
            first_win_level_min2[level] = tries * first_win_rate_min2;
            first_win_level_max[level] = tries * first_win_rate_max;
            first_win_level_max2[level] = tries * first_win_rate_max2;
        }
    }

    /// <summary>
    /// A comma-separated list in which the first entry belongs to level 1. Changing it has no
    /// effect on the limits until FillFirstWinBands runs again.
    /// </summary>
    [RemoteSetting(RemoteConfigKey.first_win_avg)]
    public static string first_win_default = "";
    /// <summary>
    /// Not marked with the attribute, so ApplyRemoteConfig leaves it alone.
    /// </summary>
    public static int max_crystal_bonus_video = 1;

    /// <summary>Seconds between two spins of the wheel in endless mode.</summary>
    public static int timeCappingEndless = 180;

    public static int rateRecommendPopup;

    // These keep the values below until the remote config has been read.
    [RemoteSetting(RemoteConfigKey.time_save_me_count)]
    public static int time_save_me_count = 10;

    [RemoteSetting(RemoteConfigKey.on_off_save_me_video_lv4)]
    public static int on_off_save_me_video_lv4;

    [RemoteSetting(RemoteConfigKey.rate_only_save_me_video)]
    public static int rate_only_save_me_video;

    [RemoteSetting(RemoteConfigKey.wave_dont_show_relife_video)]
    public static int wave_dont_show_relife_video = 1;

    [RemoteSetting(RemoteConfigKey.relife_gold_to_crystal_medium)]
    public static int relife_gold_to_crystal_medium;

    [RemoteSetting(RemoteConfigKey.relife_gold_to_crystal_hard)]
    public static int relife_gold_to_crystal_hard;

    [RemoteSetting(RemoteConfigKey.relife_gold_to_crystal_crazy)]
    public static int relife_gold_to_crystal_crazy;

    [RemoteSetting(RemoteConfigKey.relife_gold_to_crystal_specialmode)]
    public static int relife_gold_to_crystal_specialmode;

    [RemoteSetting(RemoteConfigKey.rate_inapp_endgame_show)]
    public static int rateInappPopupEndgame = 100;

    [RemoteSetting(RemoteConfigKey.rate_popup_matrix_endgame)]
    public static int ratePopupMatrixEndgame = 20;

    [RemoteSetting(RemoteConfigKey.cooldown_video_bonus_gold)]
    public static int cooldown_video_bonus_gold = 600;

    [RemoteSetting(RemoteConfigKey.on_off_free_today)]
    public static int on_off_free_today = 1;

    [RemoteSetting(RemoteConfigKey.cooldown_FreeGold_Video)]
    public static int cooldown_FreeGold_Video = 1800;

    [RemoteSetting(RemoteConfigKey.cooldown_First_VideoBonus)]
    public static int cooldown_First_VideoBonus = 300;

    [RemoteSetting(RemoteConfigKey.on_off_free_gold)]
    public static int on_off_free_gold = 1;

    /// <summary>
    /// ShowInviteFriend tests for exactly 1, so any other value, not just 0, turns the offer off.
    /// </summary>
    [RemoteSetting(RemoteConfigKey.on_off_invite_friend)]
    public static int on_off_invite_friend = 1;

    [RemoteSetting(RemoteConfigKey.time_offline_free_spin)]
    public static int time_offline_free_spin = 3600;

    [RemoteSetting(RemoteConfigKey.time_countdowm_energy)]
    public static int time_countdowm_energy = 120;

    [RemoteSetting(RemoteConfigKey.free_turn_survival)]
    public static int free_turn_survival = 2;

    [RemoteSetting(RemoteConfigKey.rate_DailyGift_X2Reward)]
    public static int rate_DailyGift_X2Reward;

    [RemoteSetting(RemoteConfigKey.rate_DailyTask_X2Reward)]
    public static int rate_DailyTask_X2Reward;

    [RemoteSetting(RemoteConfigKey.on_off_DailyGift_X2Reward_HotItem)]
    public static int on_off_DailyGift_X2Reward_HotItem;

    [RemoteSetting(RemoteConfigKey.rate_Weeky_X2Reward)]
    public static int rate_Weeky_X2Reward;

    [RemoteSetting(RemoteConfigKey.rate_Spin_X2Reward)]
    public static int rate_Spin_X2Reward;

    [RemoteSetting(RemoteConfigKey.unlock_endless_level)]
    public static int unlock_endless_level = 10;

    [RemoteSetting(RemoteConfigKey.on_off_grateful)]
    public static int on_off_grateful = 1;

    [RemoteSetting(RemoteConfigKey.time_grateful)]
    public static int time_grateful = 24;

    [RemoteSetting(RemoteConfigKey.sync_data_capping)]
    public static int sync_data_capping = 300;
}
