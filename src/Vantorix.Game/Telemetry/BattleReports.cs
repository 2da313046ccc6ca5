using System.Globalization;

namespace Vantorix.Game;

/// <summary>Reports the start and end of a battle to the analytics, depending on the mode.</summary>
static class BattleReports
{
    /// <summary>The start of the battle, among the numbered steps of the tutorial.</summary>
    const int TutorialBattleStep = 3;

    /// <summary>Ties the reports of one battle together.</summary>
    public static string? BindingToken { get; private set; }

    static AnalyticsManager Analytics => AnalyticsManager.Instance;

    static int ShipNumber => PlayerShip.HasInstance ? PlayerShip.Instance.GetCurrentShip() : 0;

    /// <summary>
    /// Returns the mode's name in the analytics; null for modes that are not reported here, such as the campaign.
    /// </summary>
    static ReportedMode? FindReportedMode(BattleMode mode) =>
        mode switch
        {
            BossCampaignMode => ReportedMode.BossMode,
            WorldBossMode => ReportedMode.BossWorld,
            TournamentMode => ReportedMode.Tourmament,
            EventMode => ReportedMode.Event,
            MissionMode => Mission.Current.Kind == MissionKind.Drone ? ReportedMode.Event : ReportedMode.SpecialMode,
            PlanetMode or HellMode => ReportedMode.HeroMode,
            DailyChallengeMode => ReportedMode.DailyChalenge,
            _ => null,
        };

    /// <summary>Returns the source of evolve stones found in a mode; null if they are not tracked there.</summary>
    public static EvolveStoneSource? FindStoneSource(BattleMode mode) =>
        mode switch
        {
            CampaignMode => EvolveStoneSource.Campaign,
            MissionMode => EvolveStoneSource.SpecialMode,
            HellMode => EvolveStoneSource.HeroMode,
            TournamentMode => EvolveStoneSource.Tournament,
            EndlessMode => EvolveStoneSource.Endless,
            _ => mode.PlayerCount > 0 ? EvolveStoneSource.Pvp : null,
        };

    /// <summary>Returns the source of crystals that a boss has dropped.</summary>
    public static CrystalBossMode GetCrystalSource(BattleMode mode) =>
        mode switch
        {
            BossCampaignMode => CrystalBossMode.Campaign,
            { PlayerCount: 2 } => CrystalBossMode.Multiplayer,
            { PlayerCount: 4 } => CrystalBossMode.FourPvp,
            { IsEndless: true } => CrystalBossMode.Endless,
            _ => CrystalBossMode.Other,
        };

    static string Today => TrustedTime.Instance.Now.Date.ToString(CultureInfo.InvariantCulture);

    static string GetModeName(BattleModeId mode) =>
        mode == BattleModeId.Match
            ? $"{StoredNames.Get(mode)}_{StoredNames.Get(CurrentBattle.ReportedMatchKind)}"
            : StoredNames.Get(mode);

    public static void ReportStart(BattleManager battle)
    {
        BindingToken = BindingTokens.Create();
        BattleModeId mode = battle.Mode.Id;
        ProfileChangeLog.Instance.LogBattleStart(mode, Today, battle.Mode.ReportedDetails, BindingToken);
        Analytics.ReportModeStart(GetModeName(mode));
        ReportModeStart(battle.Mode);
    }

    static void ReportModeStart(BattleMode mode)
    {
        PlayStatistics.Instance.CountBattle();
        if (FindReportedMode(mode) is { } reportedMode)
            Analytics.ReportModeChoice(reportedMode);
        if (mode is BossCampaignMode)
            Analytics.ReportBossStart(CurrentBattle.BossDifficulty, CurrentBattle.Level);
        if (GameContext.Instance.IsTutorial)
        {
            Analytics.ReportTutorialStart();
            Analytics.PlayerProperties.SetTutorialStep(TutorialBattleStep);
        }
        else if (mode is CampaignMode && CurrentBattle.Level > 0)
        {
            PlayStatistics.Instance.BeginLevel(CurrentBattle.Level, CurrentBattle.CampaignDifficulty);
            var difficulty = (ReportedCampaignDifficulty)CurrentBattle.CampaignDifficulty;
            Analytics.ReportContentChoice(ChosenContentKind.Campaign, difficulty.ToString());
        }
    }

    public static void ReportMatchStart(OpenMatch openMatch)
    {
        // Survival races have no worth, and are not reported.
        if (openMatch.Worth is not { } worth)
            return;
        MatchFormat format = MatchFormat.ForKind(worth.Kind);
        ReportedMode mode = worth.Kind switch
        {
            MatchKind.Arena => ReportedMode.PvPArena,
            MatchKind.PvP1vs1ClanTour => ReportedMode.ClanTour,
            MatchKind.PvP1vs1Champion => ReportedMode.PvP2Champion,
            _ => GetReportedMatchMode(format),
        };
        Analytics.ReportModeChoice(mode);
        Analytics.ReportContentChoice(ChosenContentKind.Multiplayer, mode.ToString().Replace("PvP", "PVP"));
        if (worth.Kind == MatchKind.Arena)
            Analytics.ReportArenaStart();
        if (openMatch.StakeAmount > 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatchStake(
                worth.Kind,
                openMatch.Currency == RewardType.Crystal ? StakeCurrency.Crystal : StakeCurrency.Gold,
                openMatch.MatchId
            );
    }

    static ReportedMode GetReportedMatchMode(MatchFormat format)
    {
        if (format.PlayersPerTeam > 1)
            return ReportedMode.PvPTeam;
        return format.PlayerCount > 2 ? ReportedMode.PvP4 : ReportedMode.PvP2;
    }

    /// <summary>
    /// Reports whether a boss in a match was defeated, or still alive at the end of the match. Bosses of other modes are
    /// not reported.
    /// </summary>
    public static void ReportMatchBoss(BattleManager battle, bool isBeaten)
    {
        if (battle.Mode.PlayerCount > 0)
            Analytics.ReportMatchBossResult(
                $"{battle.Boss.Number}-{battle.Boss.Difficulty}",
                isBeaten ? 1 : 0,
                LevelManager.PassedWaves
            );
    }

    public static void ReportEnd(BattleManager battle, bool isWon)
    {
        BattleModeId mode = battle.Mode.Id;
        if (mode == BattleModeId.Campaign)
            ProfileChangeLog.Instance.LogCampaignBattleEnd(
                mode,
                isWon,
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficulty,
                CurrentBattle.BossDifficulty,
                BindingToken
            );
        else if (mode != BattleModeId.UniverseX)
            ProfileChangeLog.Instance.LogBattleEnd(mode, Today, battle.Mode.ReportedDetails, BindingToken);
        Analytics.ReportModeEnd(GetModeName(mode));
        ReportModeEnd(battle.Mode, isWon);
    }

    static void ReportModeEnd(BattleMode mode, bool isWon)
    {
        int level = CurrentBattle.Level;
        int waves = LevelManager.PassedWaves;
        switch (mode)
        {
            case CampaignMode when level > 0:
                ReportLevelEnd(level, waves, isWon);
                break;
            case BossCampaignMode:
                Analytics.ReportBossResult(CurrentBattle.BossDifficulty, level, isWon);
                break;
            case EndlessMode when isWon && ProfileChangeLog.IsEnabled:
                ProfileChangeLog.Instance.LogEndlessBattle(waves, BindingToken);
                break;
            case MissionMode:
                ReportMissionEnd(Mission.Current, isWon);
                break;
            case PlanetMode or HellMode when isWon:
                Analytics.ReportPlanetWin(mode.Level);
                break;
            case PlanetMode or HellMode:
                Analytics.ReportPlanetLoss(mode.Level, waves + 1);
                break;
            case EventMode:
                Analytics.ReportEventLevelResult(isWon, level);
                break;
            case TournamentMode:
                Analytics.ReportTournamentResult(waves);
                break;
        }
    }

    static void ReportLevelEnd(int level, int waves, bool isWon)
    {
        if (!GameContext.Instance.IsTutorial)
            PlayStatistics.Instance.EndLevel(level, CurrentBattle.CampaignDifficulty, isWon, waves);
        if (isWon)
        {
            Analytics.ReportWinningShip(level, ShipNumber);
            return;
        }
        Analytics.ReportLosingShip(level, ShipNumber);
        Analytics.ReportCampaignLoss(level, waves);
    }

    static void ReportMissionEnd(Mission mission, bool isWon)
    {
        if (mission.Kind == MissionKind.Drone)
        {
            if (isWon)
                Analytics.ReportDroneMissionWin(mission.Number, mission.Step);
            else
                Analytics.ReportDroneMissionLoss(mission.Number, mission.Step);
            return;
        }
        int type = mission.Kind == MissionKind.Skin ? 1 : 0;
        if (isWon)
            Analytics.ReportMissionWin(type, mission.Number);
        else
            Analytics.ReportMissionLoss(type, mission.Number);
    }
}
