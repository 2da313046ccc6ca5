/*
 * Lets the player fight a single boss, chosen by the static level and difficulty in GameManager.
 * Nothing is stored here: title, result, replay and return each derive the boss again, so both
 * values must stay unchanged until the player has left the result.
 */
namespace Vantorix.Game;

sealed class BossCampaignMode() : BattleMode(GamePlayMode.BossCampaign, "BossCampaign", "LoadingBoss")
{
    /// <summary>
    /// Text keys for difficulties 1 to 3, each at the index one below its difficulty.
    /// </summary>
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    /// <summary>
    /// Integer division drops the remainder, so a level below LevelsEach gives 0, and twice
    /// LevelsEach gives 2.
    /// </summary>
    static int Boss => GameManager.levelScene / BossRecord.LevelsEach;

    public override int Level => Boss;
    public override bool MeasuresBosses => true;
    public override object[] Reported => [GameManager.levelScene, GameManager.difficultLevelBoss];
    public override void Load(GameManager battle) => GameManager.LoadBossLevel();
    public override bool Won(GameManager battle) => battle.WinBoss();
    public override bool Lost(GameManager battle) => true;

    /// <summary>
    /// Difficulty 2 gives "II". The clamp guarantees one to three strokes, since a negative count
    /// would throw.
    /// </summary>
    public override (string, string)? Title => (BossBook.NameOf(Boss) + " - " + new string('I', Math.Clamp(GameManager.difficultLevelBoss, 1, 3)), "");

    /// <summary>A boss has one star for each difficulty at which it was defeated.</summary>
    public override void Show(BattleResult result, int passed)
    {
        result.level.Value = $"{BossBook.NameOf(Boss)} · {Say(Difficulties[Math.Clamp(GameManager.difficultLevelBoss, 1, 3) - 1])}";
        result.HideWaves();
        result.ShowStars(BossRecord.StarsOf(Boss));
    }

    public override string? Remark(int passed) => HowLittleWasLacking(passed);

    public override void Replay() => BossRecord.Fight(Boss, GameManager.difficultLevelBoss);
    public override int AgainTakes => ItemManager.costEnergyCampaign;

    /// <summary>Returns to the same boss, since the next difficulty may have been unlocked.</summary>
    public override void Next()
    {
        (ItemManager.isBackBoss, ItemManager.levelBossQuest) = (true, Boss);
        WaitScene.LoadScene("ChoseLevel");
    }
}
