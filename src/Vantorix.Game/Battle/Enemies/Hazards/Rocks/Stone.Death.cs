/*
 * Settles what a rock leaves behind when it dies. Damage code calls CheckDie, which at zero health
 * or below pays out through Reward, shows the explosion and ends in Destroy. Reward tries the
 * quest item, evolve stone and miniship on their own chances, and then at most one bonus: the
 * carried power-up, a paid booster or the table drop. Flags on the battle and on ItemManager are
 * shared between rocks and limit how often some drops come.
 */
namespace Vantorix.Game;

// Drops and effects of a destroyed rock.
public partial class Stone
{
    const int PowerUp = BonusController.BULLET_ITEM_INDEX;
    const int SuperPowerUp = BonusController.SUPER_ITEM_INDEX;
    const int Nothing = BonusController.NOTHING;

    public bool forceDropPower;
    public float randomSpawnQuest;
    public float dropQuestRate;
    public int bonusMini;

    /// <summary>Effect that marks a rock with a power-up inside.</summary>
    public GameObject? fxPower;

    /// <summary>
    /// Destroy and OnDisable leave this as it is, so a reused rock keeps it until the next
    /// SetHasPower call.
    /// </summary>
    bool hasPower;

    /// <summary>
    /// Must be called before <see cref="SetInfo"/>, which leaves a rock with a power-up plain, and equally tough on all
    /// difficulties.
    /// </summary>
    public void SetHasPower(bool isCarrier)
    {
        // Without the effect object the flag stays unchanged too, so such a rock does not become a
        // carrier.
        if (fxPower == null)
            return;
        hasPower = isCarrier;
        fxPower.SetActive(isCarrier);
    }

    public void CheckDie()
    {
        // An inactive rock is skipped, so a further hit on one that has already gone cannot pay
        // out twice.
        if (hp > 0 || !GameObject.Active)
            return;
        if (Battle is { isUniverseX: false } battle)
            Reward(battle);
        SpawnFxExplosion();
        // The upper bound is excluded, so the creature leaves one to four coins.
        int coins = pluvet ? Rng.Range(1, 5) : 0;
        for (int i = 0; i < coins; i++)
            Pools.Spawn("BonusGold", Transform.Position);
        Destroy();
    }

    void Reward(GameManager battle)
    {
        UIGameplay.instance?.AddHexEXP(10);
        if (battle.isDailyChallenge && ItemManager.isCanDropReward)
            SpawnBonus(battle);
        SpawnQuest(battle);
        SpawnEvolveStone(battle);
        SpawnMiniship(battle);
        if (battle.endless || battle.isEvent || battle.isTournament)
            UIGameplay.instance?.scoreController?.AddPoint(pointForDie);
        bool isMatch = battle.multiPlayer || battle.fourPvP || battle.survival;
        // The first match wins. While a paid booster is owed but IsDropBonusTimePass refuses it,
        // the rock drops nothing here, even with dropBonus set.
        if (hasPower)
            Drop(PowerUp);
        else if (ItemManager.isPowerBoosterDue)
            DropPaidBooster(ref ItemManager.powerUp, isMatch || battle.isEvent || battle.bossCampaign, PowerUp);
        else if (ItemManager.superPower)
            DropPaidBooster(ref ItemManager.superPower, isMatch, SuperPowerUp);
        else if (dropBonus)
            DropByTable(battle);
    }

    /// <summary>
    /// The flag comes by reference, so that clearing it settles the debt in ItemManager itself. A
    /// forfeited booster is cleared without a drop; one refused by IsDropBonusTimePass stays owed,
    /// and a later rock tries again.
    /// </summary>
    void DropPaidBooster(ref bool owed, bool isForfeited, int kind)
    {
        if (isForfeited)
        {
            owed = false;
        }
        else if (BonusController.IsDropBonusTimePass(kind, true))
        {
            owed = false;
            Drop(kind);
            AchievementManager.coutBoosterUse++;
        }
    }

    void DropByTable(GameManager battle)
    {
        if (battle.isDailyChallenge)
        {
            DropPowerOrSuperBonus(false);
            return;
        }
        int randomKind = TheShip.Controller is { } ship
            ? BonusController.GetRandomType(ship.typeBull, ship.levelBull)
            : Nothing;
        // Replaces a draw of Nothing, which would end the method below. The filter runs afterwards
        // and takes the kind by reference, so it can still change it.
        if (forceDropPower)
            randomKind = PowerUp;
        Enemy.AddFilterShipByWave(ref randomKind);
        if (
            randomKind == Nothing
            || (BonusController.IsShip(randomKind) && ItemManager.IsPVPRandomShip())
            || battle.survival
        )
            return;
        // The kind drawn above only decides whether anything drops. What drops is drawn anew: 0 to
        // 74 gives a power-up and 75 to 99 a super power-up.
        int kind = Rng.Range(0, 100) >= 75 ? SuperPowerUp : PowerUp;
        if (!BonusController.IsDropBonusTimePass(kind, true))
            return;
        Drop(kind);
        if (kind == PowerUp && forceDropPower)
            battle.PlayEIPopUpEffect(Transform.Position, ExpertItemId.Scavenger, 0.6f, null);
    }

    public void Drop(int kind) => Pools.Spawn<BonusController>("Bonus", Transform.Position).SetType(kind);

    public void DropPowerOrSuperBonus(bool super)
    {
        int kind = super ? SuperPowerUp : PowerUp;
        if (BonusController.IsDropBonusTimePass(kind, false))
            Drop(kind);
    }

    /// <summary>
    /// The creature's kill is counted here and not in Destroy, so one that leaves at the bottom
    /// does not count.
    /// </summary>
    public void SpawnFxExplosion()
    {
        if (!pluvet)
        {
            BattleEffects.Spawn("ExStone", Transform.Position);
            SoundManager.Instance.PlaySoundFx(
                Sounds.SOUND_STONE_EXPLOSE,
                1,
                0.02f,
                side: SoundManager.PanOf(Transform.Position)
            );
            return;
        }
        GameManager.PlayOneShotExplosion("ExplosionSpecial", Transform.Position, false, 1);
        AchievementManager.coutPluvetKill++;
        SoundManager.Instance.PlaySoundFx(
            Sounds.SOUND_ENEMY_DIE,
            1,
            0.02f,
            side: SoundManager.PanOf(Transform.Position)
        );
    }

    void SpawnQuest(GameManager battle)
    {
        if (
            DecodeData.Get(SaveKeys.LEVEL) < 11
            || !ItemManager.isQuestAvailable
            || GameManager.levelScene == 0
            || battle.survival
            || battle.isPvP
            || battle.bossWorld
            || battle.fourPvP
        )
            return;
        randomSpawnQuest = Rng.Range(0f, 100f);
        if (randomSpawnQuest < dropQuestRate)
            Pools.Spawn("BonusQuest", Transform.Position);
    }

    void SpawnEvolveStone(GameManager battle)
    {
        // The roll is made only while a stone is due; 0 to 14 pass, which is 15%.
        if (battle.stateDropStone != GameManager.StoneDrop.Due || Rng.Range(0, 100) > 14)
            return;
        battle.typeEvolveDrop = ItemManager.GetTypeStoneDrop(TheShip.Index);
        if (battle.CheckCappingStone(battle.typeEvolveDrop))
            Pools.Spawn<ItemEvolveController>("BonusEvolve", Transform.Position).SetInfoStone(false);
        // This is set even when CheckCappingStone refuses the stone, so a refusal uses up the
        // turn.
        battle.stateDropStone = GameManager.StoneDrop.Dropped;
    }

    void SpawnMiniship(GameManager battle)
    {
        if (
            battle.survival
            || ItemManager.isSpecialDrone
            || ItemManager.countAvailableMini <= 0
            || battle.isDropMini
            || (battle.isCampaign && GameManager.levelScene == 0)
            || Rng.Range(0, 101) != 0
        )
            return;
        bonusMini = Rng.Range(0, ItemManager.countAvailableMini);
        // A refusal leaves isDropMini false, so a later rock may draw again.
        if (!BonusMiniController.CanDrop(bonusMini))
            return;
        Pools.Spawn<BonusMiniController>("BonusMini", Transform.Position).SetType(bonusMini);
        battle.isDropMini = true;
        battle.ReCheckDropMini();
    }

    /// <summary>Drops the daily challenge's reward with a chance of 60%.</summary>
    void SpawnBonus(GameManager battle)
    {
        // The first rock to get here stores the id and reports the claim, before the roll below.
        // Later rocks find the id and skip this.
        if (string.IsNullOrEmpty(battle.upb_dailyChallengeBT))
        {
            battle.upb_dailyChallengeBT = MGUtils.NewId_FromRandomLong();
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimDailyChallenge(
                    ItemManager.typeChallenge,
                    ItemManager.ChallengeDifficulty,
                    ItemManager.totalReward,
                    battle.upb_dailyChallengeBT
                );
        }
        if (Rng.Range(0, 100) > 59)
            return;
        ItemManager.isCanDropReward = false;
        if (ChallengeRewards.GrantByRock(ItemManager.typeChallenge, battle) is { } gold)
            Pools
                .Spawn<ItemDropRewardDailyChallenge>("BonusDailyChalenge", Transform.Position)
                .SetReward(ItemManager.typeChallenge, gold);
        else
            Pools.Spawn<ItemEvolveController>("BonusEvolve", Transform.Position).SetInfoStone(false);
    }
}
