/*
 * Sets how likely a rock is to fire a last shot or to turn iron or explosive, from the mode, the
 * wave and the level. SetInfo calls CheckStoneSpecial and then, for large rocks without a
 * power-up, SetIronExplosiveStone, both after Init has reset the last-shot chance. ConfigHPForPvP
 * serves the creature and runs from Wake.
 */
namespace Vantorix.Game;

// Chances of iron rocks, explosive rocks and last shots, by game mode.
public partial class Stone
{
    public void CheckStoneSpecial()
    {
        if (ItemManager.isSpecialMode)
        {
            maxFireSpecial = 30;
            return;
        }
        int wave = Wave;
        // Endless wave 50 gives 5%, and wave 200 reaches the cap of 20%. Modes without a case keep
        // the 0 that Init set, so Init must run first.
        maxFireSpecial = ItemManager.PlayMode switch
        {
            GamePlayMode.Endless => Math.Min(wave * 0.1f, 20),
            GamePlayMode.PVP => wave,
            GamePlayMode.Campaign when GameManager.CampaignDifficulty == CampaignDifficulty.Hard => 5,
            GamePlayMode.Campaign when GameManager.CampaignDifficulty == CampaignDifficulty.Crazy => 10,
            GamePlayMode.Tournament => Math.Min(wave * 0.5f, 20),
            _ => maxFireSpecial,
        };
    }

    static int Wave => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;

    public void SetIronExplosiveStone()
    {
        if (ItemManager.isSpecialMode)
            return;
        SetKindChances();
        randomIronStone = Rng.Range(0f, 100f);
        if (randomIronStone < maxIronStone)
        {
            TurnIron();
            speed = Rng.Range(1.5f * speed, 2 * speed);
            return;
        }
        // Rolled only when the iron roll has failed. With both chances at 15, about 15% turn iron
        // and 12.75% explosive.
        randomExplosiveStone = Rng.Range(0f, 100f);
        if (randomExplosiveStone >= maxExplosiveStone)
            return;
        TurnExplosive();
        percentBonus = 100;
        // Init has already drawn dropBonus with the old percentage, so it must be set here as
        // well.
        dropBonus = true;
        hp *= 3;
    }

    void SetKindChances()
    {
        int wave = Wave;
        int level = GameManager.levelScene;
        switch (ItemManager.PlayMode)
        {
            case GamePlayMode.Endless:
                maxIronStone = Math.Min(wave * 0.1f, 10);
                if (wave > 79)
                    maxExplosiveStone = Math.Min(wave * 0.05f, 10);
                break;
            case GamePlayMode.PVP:
                maxIronStone = Math.Min(wave, 15);
                maxExplosiveStone = Math.Min(wave, 15);
                break;
            case GamePlayMode.Campaign:
                // Below the threshold the field keeps its value. Level 40 gives 40 * 0.05 + 5 =
                // 7%, and level 200 reaches the cap of 15%.
                if (level > 39)
                    maxIronStone = Math.Min(level * 0.05f + 5, 15);
                if (level > 79)
                    maxExplosiveStone = Math.Min(level * 0.05f + 5, 20);
                break;
        }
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
            // With a bonus of 30, health 12 rises to 30 and health 100 falls to 60.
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
