/*
 * Puts the game into a survival battle or a race from within a test. StartWaves loads the battle
 * scene directly, while Fly goes through a waiting room whose race is already in its playing
 * phase, and Leave needs the race that Fly has opened.
 */
namespace Vantorix.Tests;

/// <summary>A survival race without a server.</summary>
static class TestRace
{
    /// <summary>Starts the waves, without other players.</summary>
    public static void StartWaves()
    {
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        Scenes.Load(BattleMode.Survival.Scene);
        // The waves load over several frames, and StartEndless needs them.
        GameTest.RunUntil(static () => LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
        LevelManager.Instance.StartEndless();
        GameTest.RunFrames(30);
    }

    /// <summary>Starts a race against one opponent.</summary>
    public static void Fly(SurvivalRaceKind kind)
    {
        SurvivalRaceState room = new()
        {
            Kind = kind,
            Id = "race",
            Phase = SurvivalRacePhase.Playing,
            WavesJson = SurvivalRace.CreateLevelData(),
            Racers = [new() { PlayerId = "me", SquadId = 1 }, new() { PlayerId = "rival", SquadId = 2 }],
        };
        SurvivalRace.OpenWaitingRoom(new() { OwnId = "me", Race = room }, SurvivalPrice.Free, isMasterLeague: false);
        TestServer.RunUntil(static () => SurvivalRace.Current!.IsFlying);
    }

    /// <summary>Leaves the race, and confirms it.</summary>
    public static void Leave()
    {
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
    }

    public static void BeginNextDay()
    {
        // Moves the stored time to now instead of moving the clock, so that the check in the next
        // line finds a new day.
        PlayerValues.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        SurvivalPricing.BeginDayIfDue();
    }
}
