namespace Vantorix.Game;

sealed class CampaignMode() : BattleMode(GamePlayMode.Campaign, "Level", "Loading")
{
    public override bool HasItems => true;
    public override object[] Reported => [GameManager.levelScene, GameManager.difficultLevelCampaign, GameManager.difficultLevelBoss];
    public override void Preload(LevelManager waves) => waves.PreloadCampaign();
}

sealed class EndlessMode : BattleMode
{
    public EndlessMode() : base(GamePlayMode.Endless, "EndLess", "LoadingEndLess") => IsEndless = true;
    public override bool HasItems => true;
    public override void Load(GameManager battle) => battle.LoadEndlessFamily();
    public override void Preload(LevelManager waves) => waves.endless = true;
}

sealed class TournamentMode : BattleMode
{
    public TournamentMode() : base(GamePlayMode.Tournament, "GameTournament", "LoadingGameTournament") => IsEndless = true;
    public override void Load(GameManager battle) => battle.LoadEndlessFamily();
    public override void Preload(LevelManager waves) => waves.PreloadWithoutEnd(Id);
    public override void Show(LevelManager waves) => waves.ShowTournamentWave();
}

sealed class MatchMode : BattleMode
{
    public MatchMode(string scene, string loading, int players) : base(GamePlayMode.PVP, scene, loading) => (Players, IsEndless) = (players, true);
    public override object[] Reported => [ItemManager.pvpMode.ToString()];
    public override void Load(GameManager battle) => battle.LoadEndlessFamily();
    public override void Preload(LevelManager waves) => waves.PreloadWithoutEnd(Id);
}

sealed class BossCampaignMode() : BattleMode(GamePlayMode.BossCampaign, "BossCampaign", "LoadingBoss")
{
    public override object[] Reported => [GameManager.levelScene, GameManager.difficultLevelBoss];
    public override void Load(GameManager battle) => GameManager.LoadBossLevel();
    public override bool Won(GameManager battle) => battle.WinBoss();
    public override bool Lost(GameManager battle) => true;
}

sealed class MiniBossMode() : BattleMode(GamePlayMode.MiniBoss, "MiniBossMode", "LoadingMiniBoss")
{
    public override void Preload(LevelManager waves) => waves.PreloadMiniBosses();
    public override void Show(LevelManager waves) => waves.ShowMiniBossWave();
    public override bool Won(GameManager battle) => true;
}

sealed class BossRushMode() : BattleMode(GamePlayMode.BossRush, "BossRush", "LoadingBossRush")
{
    public override object[] Reported => [NewbieEventManager.bossRushLevel, NewbieEventManager.bossRushType, NewbieEventManager.bossRushNum];
    public override void Preload(LevelManager waves) => waves.PreloadBossRush();
    public override void Show(LevelManager waves) => waves.ShowBossRush();
    public override bool Won(GameManager battle) => true;
    public override bool Lost(GameManager battle) => true;
}

sealed class EventMode() : BattleMode(GamePlayMode.Event, "LevelEvent", "LoadingEvent")
{
    public override bool HasItems => DecodeData.Get("Level" + GAMESTATE.nameEvent, 0) >= 22;
    public override string WayOut => "Event";
    public override object[] Reported => [GameManager.levelScene];
    public override void Load(GameManager battle) => battle.LoadEventLevel();
    public override void Preload(LevelManager waves) => waves.PreloadListed(lastIsBoss: true);
    public override void Show(LevelManager waves) => waves.ShowEventWave();
    public override bool Won(GameManager battle) => battle.WinEvent();
    public override bool Lost(GameManager battle) => battle.LoseEvent();
}

sealed class HellMode() : BattleMode(GamePlayMode.HellMode, "LevelHell", "LoadingHell")
{
    public override bool HasItems => true;
    public override void Load(GameManager battle) => GameManager.Load("DataLevelHell/LevelHell" + GameManager.levelScene, ModePlay.HeroMode);
    public override void Show(LevelManager waves) => waves.Assign();
    public override bool Won(GameManager battle) => GameManager.SpendTimedBoosters();
    public override bool Lost(GameManager battle) => GameManager.SpendBoosters(startShip: false);
}

sealed class DailyChallengeMode() : BattleMode(GamePlayMode.DailyChallenge, "LevelDailyChalenge", "LoadingDailyChallenge")
{
    public override bool HasItems => true;
    public override object[] Reported => [GameManager.levelScene];
    public override void Load(GameManager battle) => GameManager.LoadDailyChallenge();
    public override void Preload(LevelManager waves) => waves.PreloadChallenge();
    public override void Show(LevelManager waves) => waves.ShowNext();
    public override bool Won(GameManager battle) => GameManager.SpendTimedBoosters();
}

sealed class PlanetMode(GamePlayMode planet) : BattleMode(planet, planet.ToString(), "Loading" + planet)
{
    public override bool HasItems => true;
    public override object[] Reported => [GameManager.levelScene];
    public override void Load(GameManager battle) => GameManager.Load($"DataLevel{Id}/{Id}{GameManager.levelScene}", ModePlay.HeroMode);
    public override void Preload(LevelManager waves) => waves.ForEachWave(wave => waves.HandleLoadHero($"DataLevel{Id}/{Id}{waves.level}-{wave}"));
    public override void Show(LevelManager waves) => waves.Assign();
}

sealed class GuardianMode() : BattleMode(GamePlayMode.Guardian, "Guardian", "LoadingGuardian")
{
    public override void Preload(LevelManager waves) => waves.ForEachWave(_ => waves.HandleLoadLevel("Level", false));
    public override void Show(LevelManager waves) => waves.Assign();
}
