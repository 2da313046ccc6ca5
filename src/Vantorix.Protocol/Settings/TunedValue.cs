/*
 * Pairs each remote setting with its default value and a check for values that would replace it.
 * The table is built once, when the type is first used, from a few shared rules and small helper
 * methods. A caller takes the rule for a key and passes the new value to MistakeIn, which holds
 * int and float values against the inclusive limits and texts against the pattern. Values of other
 * types, such as bools and tables, pass unchecked, and the type of the value is not compared with
 * that of Plain.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Protocol;

/// <summary>Default value of a setting, and the values that are allowed.</summary>
/// <param name="Plain">
/// Default value. Its type is also that of the setting: whole number, decimal number, bool, text or table.
/// </param>
/// <param name="Form">Pattern that a text must match. <paramref name="Looks"/> describes it in words.</param>
public sealed partial record TunedValue(
    object Plain,
    float Least = 0,
    float Most = 0,
    Regex? Form = null,
    string Looks = ""
)
{
    /// <summary>
    /// Has to stay above All, as does Off: static fields are initialized in the order of the text,
    /// so further down they would still be null when the table copies them.
    /// </summary>
    static readonly TunedValue On = new(1, 0, 1);
    static readonly TunedValue Off = new(0, 0, 1);

    /// <summary>
    /// The int makes this a whole-number setting. Both ends are allowed: 0 and 100 pass, 101 is
    /// reported.
    /// </summary>
    static TunedValue Chance(int percent) => new(percent, 0, 100);

    /// <summary>
    /// The upper limit is one day, 24 * 60 * 60. A least above 0 rules out a wait of zero: with 60,
    /// the values 60 to 86,400 pass and 59 does not.
    /// </summary>
    static TunedValue Seconds(int seconds, int least = 0) => new(seconds, least, 86_400);

    /// <summary>
    /// The literal fixes the type of a setting: 10 is a whole number, 0.2f a decimal one. A number
    /// needs its limits stated, since with the defaults of 0 and 0 only 0 would pass. A key listed
    /// twice raises no error; the later entry wins. Objects used as defaults are created once and
    /// shared by all readers.
    /// </summary>
    public static readonly IReadOnlyDictionary<RemoteConfigKey, TunedValue> All = new Dictionary<
        RemoteConfigKey,
        TunedValue
    >
    {
        [RemoteConfigKey.time_save_me_count] = new(10, 3, 60),
        [RemoteConfigKey.on_off_save_me_video_lv4] = Off,
        [RemoteConfigKey.rate_only_save_me_video] = Chance(0),
        [RemoteConfigKey.wave_dont_show_relife_video] = new(1, 0, 100),
        [RemoteConfigKey.relife_gold_to_crystal_medium] = Chance(0),
        [RemoteConfigKey.relife_gold_to_crystal_hard] = Chance(0),
        [RemoteConfigKey.relife_gold_to_crystal_crazy] = Chance(0),
        [RemoteConfigKey.relife_gold_to_crystal_specialmode] = Chance(0),
        [RemoteConfigKey.is_change_level_of_defficult_new] = new(false),
        [RemoteConfigKey.data_config_level_of_defficult] = new(new PackDataConfig()),
        [RemoteConfigKey.first_win_avg] = new(
            "",
            Form: Numbers(),
            Looks: "numbers separated by commas, one for each level"
        ),
        [RemoteConfigKey.first_win_rate_min] = new(0.2f, 0, 10),
        [RemoteConfigKey.first_win_rate_min2] = new(0.6f, 0, 10),
        [RemoteConfigKey.first_win_rate_max] = new(0.9f, 0, 10),
        [RemoteConfigKey.first_win_rate_max2] = new(1.2f, 0, 10),
        [RemoteConfigKey.show_ads_handler] = new(
            "ninnin",
            Form: Turns(),
            Looks: "one letter for each battle: \"i\" with an offer, \"n\" without"
        ),
        [RemoteConfigKey.rate_inapp_endgame_show] = Chance(100),
        [RemoteConfigKey.rate_popup_matrix_endgame] = Chance(20),
        [RemoteConfigKey.cooldown_video_bonus_gold] = Seconds(600),
        [RemoteConfigKey.on_off_free_today] = On,
        [RemoteConfigKey.cooldown_FreeGold_Video] = Seconds(1800),
        [RemoteConfigKey.cooldown_First_VideoBonus] = Seconds(300),
        [RemoteConfigKey.on_off_free_gold] = On,
        [RemoteConfigKey.on_off_invite_friend] = On,
        [RemoteConfigKey.time_offline_free_spin] = Seconds(3600, least: 60),
        [RemoteConfigKey.time_countdowm_energy] = Seconds(120, least: 1),
        [RemoteConfigKey.free_turn_survival] = new(2, 0, 100),
        [RemoteConfigKey.rate_DailyGift_X2Reward] = Chance(0),
        [RemoteConfigKey.rate_DailyTask_X2Reward] = Chance(0),
        [RemoteConfigKey.on_off_DailyGift_X2Reward_HotItem] = Off,
        [RemoteConfigKey.rate_Weeky_X2Reward] = Chance(0),
        [RemoteConfigKey.rate_Spin_X2Reward] = Chance(0),
        [RemoteConfigKey.unlock_endless_level] = new(10, 2, 180),
        [RemoteConfigKey.bonusShipLimitMax] = new(5, 2, 100),
        [RemoteConfigKey.pvp_limit_bet_remote_40] = new(20, 0, 100_000),
        [RemoteConfigKey.pvp_limit_bet_remote_60] = new(30, 1, 100_000),
        [RemoteConfigKey.pvp_limit_bet_remote_gold_ratio] = new(4000, 100, 1_000_000),
        [RemoteConfigKey.on_off_grateful] = On,
        [RemoteConfigKey.time_grateful] = new(24, 1, 720),
        [RemoteConfigKey.subscription_controller] = new(0, 0, 2),
        [RemoteConfigKey.sync_data_capping] = Seconds(300, least: 10),
    };

    /// <summary>Returns what is wrong with a value; null if it is valid.</summary>
    public string? MistakeIn(object value) =>
        value switch
        {
            int or float when Convert.ToSingle(value) is var number && (number < Least || number > Most) =>
                $"must be between {Least} and {Most}.",
            string text when Form?.IsMatch(text) == false => $"must be {Looks}.",
            _ => null,
        };

    /// <summary>
    /// Spaces may surround the numbers, but each needs a digit before its point and a comma before
    /// the next: "1, 2.5" matches, while "1,", ".5" and "-1" do not. The pattern does not limit how
    /// many there are.
    /// </summary>
    [GeneratedRegex(@"^\s*[0-9]+(\.[0-9]+)?(\s*,\s*[0-9]+(\.[0-9]+)?)*\s*\z")]
    private static partial Regex Numbers();

    /// <summary>
    /// Takes 1 to 40 lowercase letters, so "ninnin" matches and "Nin" does not. With $ instead of
    /// \z, a line break at the end would also pass.
    /// </summary>
    [GeneratedRegex(@"^[in]{1,40}\z")]
    private static partial Regex Turns();
}
