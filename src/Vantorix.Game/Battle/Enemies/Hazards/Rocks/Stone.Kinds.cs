namespace Vantorix.Game;

// Chances of iron rocks, explosive rocks and last shots, by game mode.
public partial class Stone
{
    public void CheckStoneSpecial()
    {
        int wave = Wave;
        maxFireSpecial = ItemManager.isSpecialMode
            ? 30
            : ItemManager.PlayMode switch
            {
                GamePlayMode.Endless => Math.Min(wave * 0.1f, 20),
                GamePlayMode.PVP => wave,
                GamePlayMode.Campaign => GameManager.difficultLevelCampaign switch
                {
                    1 => 5,
                    2 => 10,
                    _ => maxFireSpecial,
                },
                GamePlayMode.Tournament => Math.Min(wave * 0.5f, 20),
                _ => maxFireSpecial,
            };
    }

    static int Wave => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;

    public void SetIronExplosiveStone()
    {
        if (ItemManager.isSpecialMode)
            return;
        int wave = Wave;
        int level = GameManager.levelScene;
        (maxIronStone, maxExplosiveStone) = ItemManager.PlayMode switch
        {
            GamePlayMode.Endless => (
                Math.Min(wave * 0.1f, 10),
                wave > 79 ? Math.Min(wave * 0.05f, 10) : maxExplosiveStone
            ),
            GamePlayMode.PVP => (Math.Min(wave, 15), Math.Min(wave, 15)),
            GamePlayMode.Campaign => (
                level > 39 ? Math.Min(level * 0.05f + 5, 15) : maxIronStone,
                level > 79 ? Math.Min(level * 0.05f + 5, 20) : maxExplosiveStone
            ),
            _ => (maxIronStone, maxExplosiveStone),
        };
        randomIronStone = Rng.Range(0f, 100f);
        if (randomIronStone < maxIronStone)
        {
            TurnIron();
            speed = Rng.Range(1.5f * speed, 2 * speed);
            return;
        }
        randomExplosiveStone = Rng.Range(0f, 100f);
        if (randomExplosiveStone >= maxExplosiveStone)
            return;
        TurnExplosive();
        percentBonus = 100;
        dropBonus = true;
        hp *= 3;
    }

    /// <summary>Raises the creature's health with the wave in matches and endless battles.</summary>
    public void ConfigHPForPvP()
    {
        if (Battle is not { } battle || !(battle.multiPlayer || battle.fourPvP || battle.endless))
            return;
        PVPDifficultController.ChangePVPConfigHPAndSpeed(
            Wave,
            (int)RoomManager.CalcCPRange(),
            out hpBonus,
            out levelEndless
        );
        if (battle.multiPlayer || battle.fourPvP)
        {
            hp = Math.Max((int)hp, hpBonus);
            if (hp >= 10 && hp > 2 * hpBonus)
                hp = 2 * hpBonus;
        }
        else
        {
            hp += hpBonus;
        }
    }
}
