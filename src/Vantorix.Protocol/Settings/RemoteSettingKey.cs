namespace Vantorix.Protocol;

/// <summary>
/// Settings that the server's operator can change, named as in his file. The page for people who host a server explains
/// each of them (Settings/README.md in the server's project).
/// </summary>
public enum RemoteSettingKey
{
    // Extra lives.
    time_save_me_count,
    on_off_save_me_video_lv4,
    rate_only_save_me_video,
    wave_dont_show_relife_video,
    relife_gold_to_crystal_medium,
    relife_gold_to_crystal_hard,
    relife_gold_to_crystal_crazy,
    relife_gold_to_crystal_specialmode,

    // Difficulty of the campaign by player skill.
    is_change_level_of_defficult_new,
    data_config_level_of_defficult,
    first_win_avg,
    first_win_rate_min,
    first_win_rate_min2,
    first_win_rate_max,
    first_win_rate_max2,

    // Offers after a battle.
    show_ads_handler,
    rate_inapp_endgame_show,
    rate_popup_matrix_endgame,
    cooldown_video_bonus_gold,

    // Free rewards and how often they come.
    on_off_free_today,
    cooldown_FreeGold_Video,
    cooldown_First_VideoBonus,
    on_off_free_gold,
    on_off_invite_friend,
    time_offline_free_spin,
    time_countdowm_energy,
    free_turn_survival,
    rate_DailyGift_X2Reward,
    rate_DailyTask_X2Reward,
    on_off_DailyGift_X2Reward_HotItem,
    rate_Weeky_X2Reward,
    rate_Spin_X2Reward,

    // Modes and matches.
    unlock_endless_level,
    bonusShipLimitMax,
    pvp_limit_bet_remote_40,
    pvp_limit_bet_remote_60,
    pvp_limit_bet_remote_gold_ratio,

    // The shop.
    on_off_grateful,
    time_grateful,
    subscription_controller,

    // Saves.
    sync_data_capping,
}
