namespace Vantorix.Game;

/// <summary>What happens when a pickup is collected.</summary>
public partial class BonusController
{
    /// <summary>The number of each merged ship, and the indexes of the two ships whose pickups create it.</summary>
    static readonly (int Ship, int First, int Second)[] Merges =
    [
        (11, 2, 6),
        (12, 1, 7),
        (13, 3, 5),
        (14, 4, 8),
        (15, 0, 9),
    ];

    public virtual void ApplyBonus()
    {
        if (GameContext.Instance.isTutorial)
            TutorialManager.Instance?.HideTutorial();
        int collected = type;
        switch (collected)
        {
            case BULLET_ITEM_INDEX:
                PlayerController.Instance.LevelBullUp(1);
                SoundManager.instance.PlaySoundFx("power-up");
                break;
            case TWIN_POWER:
                PlayerController.Instance.LevelBullUp(1);
                PlayerController.Instance.LevelBullUp(1);
                SoundManager.instance.PlaySoundFx("power-up");
                break;
            case SUPER_ITEM_INDEX:
                Player.Instance.SuperPower(0);
                break;
            default:
                if (Player.canTakeShip)
                    TakeShip(ShipIndexOf(Merge(collected)));
                break;
        }
        PlayerController.RefreshPowerDisplay();
        if (useTakeBonusFx)
            PlayPickupEffect();
        if (!usePool || !Pools.Despawn(GameObject))
            GameObject.SetActive(false);
        if (collected == BULLET_ITEM_INDEX)
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnPowerTake, false, null);
    }

    void PlayPickupEffect()
    {
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
        if (psTakeBonus.IsAlive())
            psTakeBonus.Play();
        else
            Player.Instance.SpawnEffectTakeBonus();
    }

    /// <summary>
    /// Returns the type of the merged ship once both of its parts have been collected, in any order; otherwise the type
    /// passed in.
    /// </summary>
    static int Merge(int type)
    {
        int[] parts = UIShipMerge.stakingShip;
        foreach ((int ship, int first, int second) in Merges)
        {
            if (!CanMerge(ship))
                continue;
            if (type == second && parts[1] == UIShipMerge.Nothing)
                parts[1] = second;
            else if (type == first && parts[0] == UIShipMerge.Nothing)
                parts[0] = first;
            if (parts[0] == first && parts[1] == second)
                type = TypeOfShip(ship);
        }
        return type;
    }

    /// <summary>
    /// Returns the number of the merged ship that contains this part, and its two parts; zeros if there is none.
    /// </summary>
    public static (int Ship, int First, int Second) MergeOf(int part) =>
        Merges.FirstOrDefault(merge => (merge.First == part || merge.Second == part) && CanMerge(merge.Ship));

    static bool CanMerge(int ship) =>
        GameManager.Instance.ShipMergeOwned.Contains(ship) && ItemManager.GetShipUsePvP(ship) == 1;

    void TakeShip(int ship)
    {
        PlayerController.Instance.UpdateLevelBull(ship);
        if (forcedSkin >= 0)
            GameManager.Instance.LendSkin(ship, forcedSkin);
        Player.Instance.ChangePlayer(ship);
    }
}
