using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Reports the start and the end of each battle to both logs. The profile log gets the details, which support needs to
/// explain what a player has won or lost. The analytics only count how often something happens.
/// </summary>
static class BattleReports
{
    /// <summary>The start of the battle, among the numbered steps of the tutorial.</summary>
    const int TutorialBattleStep = 3;

    /// <summary>Ties the reports of one battle together.</summary>
    public static string? BattleToken { get; private set; }

    static AnalyticsManager Analytics => AnalyticsManager.Instance;

    static int ShipNumber => PlayerShip.HasInstance ? PlayerShip.Instance.GetCurrentShipNumber() : 0;

    static string Today => TrustedTime.Instance.Now.Date.ToString(CultureInfo.InvariantCulture);

    // Names of modes in the reports

    /// <summary>
    /// Returns the mode's name in the analytics; null for modes that report their start themselves, such as the
    /// campaign.
    /// </summary>
    static ReportedMode? FindReportedMode(BattleMode mode) =>
        mode switch
        {
            BossCampaignMode => ReportedMode.BossCampaign,
            WorldBossMode => ReportedMode.WorldBoss,
            TournamentMode => ReportedMode.Tournament,
            EventMode => ReportedMode.Event,
            MissionMode => RunningMission.Current.Kind == MissionKind.Drone ? ReportedMode.Event : ReportedMode.Mission,
            PlanetMode or HellMode => ReportedMode.Planet,
            DailyChallengeMode => ReportedMode.DailyChallenge,
            _ => null,
        };

    static ReportedMode GetReportedMode(MatchKind match) =>
        match switch
        {
            MatchKind.Arena => ReportedMode.Arena,
            MatchKind.PvP1vs1ClanTour => ReportedMode.ClanTour,
            MatchKind.PvP1vs1Champion => ReportedMode.Champion,
            _ => GetReportedMode(MatchFormat.ForKind(match)),
        };

    static ReportedMode GetReportedMode(MatchFormat format)
    {
        if (format.PlayersPerTeam > 1)
            return ReportedMode.Teams;
        return format.PlayerCount > 2 ? ReportedMode.FourPlayers : ReportedMode.TwoPlayers;
    }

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

    static string GetModeName(BattleModeId mode) =>
        mode == BattleModeId.Match
            ? $"{StoredNames.Get(mode)}_{StoredNames.Get(CurrentBattle.ReportedMatchKind)}"
            : StoredNames.Get(mode);

    // Start of a battle

    public static void ReportStart(BattleManager battle)
    {
        BattleToken = BindingTokens.Create();
        BattleMode mode = battle.Mode;
        ProfileChangeLog.Instance.LogBattleStart(mode.Id, Today, mode.ReportedDetails, BattleToken);
        Analytics.ReportModeStart(GetModeName(mode.Id));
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

    /// <summary>Reports the start of a match in more detail than that of other battles.</summary>
    public static void ReportMatchStart(OpenMatch openMatch)
    {
        // Survival races have no worth, and are not reported.
        if (openMatch.PointsAtStake is not { } worth)
            return;
        ReportedMode mode = GetReportedMode(worth.Kind);
        Analytics.ReportModeChoice(mode);
        // Here, the server knows "PvP2" as "PVP2".
        Analytics.ReportContentChoice(ChosenContentKind.Match, StoredNames.Get(mode).Replace("PvP", "PVP"));
        if (worth.Kind == MatchKind.Arena)
            Analytics.ReportArenaStart();
        if (openMatch.StakeAmount > 0 && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatchStake(
                worth.Kind,
                openMatch.Currency == RewardType.Crystal ? StakeCurrency.Crystal : StakeCurrency.Gold,
                openMatch.MatchId
            );
    }

    // End of a battle

    /// <summary>
    /// Reports whether a boss in a match was defeated, or still alive at the end of the match. Bosses of other modes
    /// are not reported.
    /// </summary>
    public static void ReportMatchBoss(BattleManager battle, bool isBeaten)
    {
        if (battle.Mode.PlayerCount > 0)
            Analytics.ReportMatchBossResult(
                $"{battle.Boss.Number}-{battle.Boss.Difficulty}",
                isBeaten,
                LevelManager.PassedWaves
            );
    }

    public static void ReportEnd(BattleManager battle, bool isWon)
    {
        LogEnd(battle.Mode, isWon);
        Analytics.ReportModeEnd(GetModeName(battle.Mode.Id));
        ReportResult(battle.Mode, isWon);
    }

    static void LogEnd(BattleMode mode, bool isWon)
    {
        // Universe X logs the end of its battles itself, with more details.
        if (mode.Id == BattleModeId.Campaign)
            ProfileChangeLog.Instance.LogCampaignBattleEnd(
                isWon,
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficulty,
                CurrentBattle.BossDifficulty,
                BattleToken
            );
        else if (mode.Id != BattleModeId.UniverseX)
            ProfileChangeLog.Instance.LogBattleEnd(mode.Id, Today, mode.ReportedDetails, BattleToken);
    }

    /// <summary>Reports how the battle ended. What is of interest depends on the mode.</summary>
    static void ReportResult(BattleMode mode, bool isWon)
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
                ProfileChangeLog.Instance.LogEndlessBattle(waves, BattleToken);
                break;
            case MissionMode:
                ReportMissionEnd(RunningMission.Current, isWon);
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
            Analytics.ReportDroneMissionResult(mission.Number, mission.Step, isWon);
        else
            Analytics.ReportMissionResult(mission.Kind, mission.Number, isWon);
    }
}
