namespace Vantorix.Game;

/// <summary>Texts that code requests by member. The names are the keys in the language files.</summary>
public enum LocalizationKey
{
    msg_check_internet,
    msg_defeat_boss_easy,
    msg_defeat_boss_medium,
    title_endless,
    setting_center,
    setting_bottom,
    msg_require_level,
    btn_boss,
    btn_medium,
    btn_hard,
    btn_yes,
    msg_pass_x_lv_campaign_first,
    popup_quit_game,
    msg_coming_soon,
    msg_boss_not_discovered,
    msg_require,
    txt_restore_purchase_failded,
    txt_restore_purchase_success,
    title_player,
    title_level_with_value,
    title_crazy_mode,
    txt_not_enough_fusion,
}
