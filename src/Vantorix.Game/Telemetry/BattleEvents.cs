/*
 * Chooses by battle mode which events go to AnalyticsManager, PlayStatistics and the player's
 * profile. Begin and End frame a battle; ReportMatchStart adds the kind and stake of a match, and
 * ReportMatchBoss the fate of its boss. The class stores nothing itself: level, difficulty, waves,
 * mission and ship are read from shared game state at the moment of the call. Each method must
 * therefore run while that state still describes the battle in question.
 */
namespace Vantorix.Game;

/// <summary>Reports the start and end of a battle to the analytics, depending on the mode.</summary>
static class BattleEvents
{
    static AnalyticsManager Events => AnalyticsManager.Instance;

    /// <summary>
    /// The ship's type plus 1, so type 0 is reported as 1. That keeps 0 free for the case that no
    /// player exists.
    /// </summary>
    static int Ship => Player.instanceExists ? Player.Instance.GetTypeShip() + 1 : 0;

    /// <summary>
    /// Shifts the boss difficulty from 1–3 to 0–2, so 1 becomes 0 and 3 becomes 2. Values outside
    /// are clamped: 0 also gives 0, and 5 gives 2.
    /// </summary>
    static TypeBossMode BossTier => (TypeBossMode)Math.Clamp(GameManager.difficultLevelBoss - 1, 0, 2);

    /// <summary>
    /// Returns the mode's name in the analytics; null for modes that are not reported here, such as the campaign.
    /// </summary>
    static ModePlay? NameOf(BattleMode mode) =>
        mode switch
        {
            BossCampaignMode => ModePlay.BossMode,
            WorldBossMode => ModePlay.BossWorld,
            TournamentMode => ModePlay.Tourmament,
            EventMode => ModePlay.Event,
            MissionMode => Mission.Current.Kind == MissionKind.Drone ? ModePlay.Event : ModePlay.SpecialMode,
            PlanetMode or HellMode => ModePlay.HeroMode,
            DailyChallengeMode => ModePlay.DailyChalenge,
            _ => null,
        };

    /// <summary>Returns the source of evolve stones found in a mode; null if they are not tracked there.</summary>
    public static CollectStone? StoneSourceOf(BattleMode mode) =>
        mode switch
        {
            CampaignMode => CollectStone.Campaign,
            MissionMode => CollectStone.SpecialMode,
            HellMode => CollectStone.HeroMode,
            TournamentMode => CollectStone.Tournament,
            EndlessMode => CollectStone.Endless,
            _ => mode.Players > 0 ? CollectStone.PVP : null,
        };

    public static void Begin(BattleMode mode)
    {
        PlayStatistics.Instance.BeginBattle();
        if (NameOf(mode) is { } name)
            Events.PlayMode(name);
        // Boss battles send this in addition to PlayMode, which carries neither tier nor level.
        if (mode is BossCampaignMode)
            Events.BossMode(BossTier, GameManager.levelScene);
        // The tutorial is checked first, so a campaign level played as tutorial doesn't begin a
        // level in PlayStatistics. EndLevel leaves it out in the same way, which keeps begun and
        // ended levels in step.
        if (GameContext.Instance.isTutorial)
        {
            Events.LogEvent_TutorialBegin();
            Events.SetGameStateProperties(3);
        }
        else if (mode is CampaignMode && GameManager.levelScene > 0)
        {
            PlayStatistics.Instance.BeginLevel(GameManager.levelScene, GameManager.difficultLevelCampaign);
            Events.LogEvent_SelectContent(ContentType.Campaign, GameManager.CampaignDifficulty.ToString());
        }
    }

    /// <summary>Reports the start of a match. Survival races have no worth, and are skipped.</summary>
    public static void ReportMatchStart(Stake stake)
    {
        if (stake.worth is not { } worth)
            return;
        MatchForm form = MatchForm.Of(worth.Kind);
        // These three kinds have names of their own and must be picked by kind. ModeOf only sees
        // team size and seats, and would report them as ordinary matches.
        ModePlay mode = worth.Kind switch
        {
            PVPType.PVPArena => ModePlay.PvPArena,
            PVPType.PVP1vs1ClanTour => ModePlay.ClanTour,
            PVPType.PvP1vs1Champion => ModePlay.PvP2Champion,
            _ => ModeOf(form),
        };
        Events.PlayMode(mode);
        // The replacement is case-sensitive and affects only this event: "PvP2" becomes "PVP2",
        // while "ClanTour" stays as it is. PlayMode above gets the mode unchanged.
        Events.LogEvent_SelectContent(ContentType.Multiplayer, mode.ToString().Replace("PvP", "PVP"));
        if (worth.Kind == PVPType.PVPArena)
            Events.PlayArena();
        // Matches without a bet leave no entry in the profile. Any currency other than crystals is
        // entered as gold.
        if (stake.bet > 0 && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBetPvp(
                worth.Kind,
                stake.currency == TypeRewardAll.CRYSTAL ? BetType.Crystal : BetType.Gold,
                stake.match
            );
    }

    static ModePlay ModeOf(MatchForm form)
    {
        // Team size comes before seats: a form with teams of 2 and 4 seats is PvPTeam, not PvP4.
        if (form.Team > 1)
            return ModePlay.PvPTeam;
        return form.Seats > 2 ? ModePlay.PvP4 : ModePlay.PvP2;
    }

    /// <summary>Reports how a boss in a match ended: defeated, or still alive at the end of the match.</summary>
    public static void ReportMatchBoss(GameManager battle, bool isBeaten) =>
        Events.NewPVPBossDifficultyTrack(
            $"{battle.bossCurrent}-{battle.bossDifficult + 1}",
            isBeaten ? 1 : 0,
            GameManager.PassedWaves
        );

    /// <summary>
    /// The first matching case wins, so those with a condition stand before the general ones. A
    /// battle that matches no case, such as a campaign battle at level 0 or a lost endless one,
    /// sends nothing here.
    /// </summary>
    public static void End(BattleMode mode, bool isWon)
    {
        int level = GameManager.levelScene;
        int waves = GameManager.PassedWaves;
        switch (mode)
        {
            case CampaignMode when level > 0:
                EndLevel(level, waves, isWon);
                break;
            case BossCampaignMode:
                Events.EndBossMode(BossTier, level, isWon);
                break;
            case EndlessMode when isWon && UpdateProfileBehaviour.ENABLED:
                UpdateProfileBehaviour.instance.OnPlayEndless(waves, GameManager.Instance.BindingToken);
                break;
            case MissionMode:
                EndMission(Mission.Current, isWon);
                break;
            case PlanetMode or HellMode when isWon:
                Events.WinHero(level);
                break;
            // Only losses get this far, as the case above takes the wins. The wave sent is the one
            // in which the player failed: after 4 passed waves, it is 5.
            case PlanetMode or HellMode:
                Events.LoseHero(level, waves + 1);
                break;
            case EventMode:
                Events.EndGameEvent(isWon, level);
                break;
            case TournamentMode:
                Events.EndPlayTournament(waves);
                break;
        }
    }

    /// <summary>
    /// A win sends one event with the ship. A loss sends two, one with the ship and one with the
    /// passed waves.
    /// </summary>
    static void EndLevel(int level, int waves, bool isWon)
    {
        if (!GameContext.Instance.isTutorial)
            PlayStatistics.Instance.EndLevel(level, GameManager.difficultLevelCampaign, isWon, waves);
        if (isWon)
        {
            Events.UseSpaceshipWinCampaign(level, Ship);
            return;
        }
        Events.UseSpaceshipLoseCampaign(level, Ship);
        Events.CampaignLose(level, waves);
    }

    /// <summary>
    /// Drone missions are identified by number and step, the others by type and number. Type is 1
    /// for skins and 0 for any other kind that gets past the drone check.
    /// </summary>
    static void EndMission(Mission mission, bool isWon)
    {
        if (mission.Kind == MissionKind.Drone)
        {
            if (isWon)
                Events.WinDroneMission(mission.Number, mission.Step);
            else
                Events.LoseDroneMission(mission.Number, mission.Step);
            return;
        }
        int type = mission.Kind == MissionKind.Skin ? 1 : 0;
        if (isWon)
            Events.WinSpecial(type, mission.Number);
        else
            Events.LoseSpecial(type, mission.Number);
    }
}
