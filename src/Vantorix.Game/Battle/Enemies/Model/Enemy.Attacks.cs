using System.Collections;

namespace Vantorix.Game;

// Which extra attacks an enemy has, and the chances that decide it.
public partial class Enemy
{
    public bool isFast, isTeleAttack, isFlyAttack, isTeleporting, isCheckReturn;

    /// <summary>On hard campaign waves 0 gives the diving profile.</summary>
    public int typeAttack;

    // In a hundred: the chance that a dive aims at the ship, and those of the special fire and of each attack.
    public float rateTargetPlayer, maxRandomFire, maxFastAttack, maxTeleAttack;

    /// <summary>What was drawn for the special fire; -1 for not drawn.</summary>
    public float randomFireSpecial = -1;

    /// <summary>It fires as it dies, and glows until then.</summary>
    bool HasLastShot => randomFireSpecial >= 0 && randomFireSpecial <= maxRandomFire;

    /// <summary>Marks its place in the formation while it attacks.</summary>
    public Transform? posReturn;
    public int waveIndex;

    Routine? fastRoutine, teleRoutine, flyRoutine;

    void ResetAttacks()
    {
        StopAttackRoutines();
        checkStayDmg = false;
        maxRandomFire = maxFastAttack = maxTeleAttack = 0;
        randomFireSpecial = -1;
        isFast = isTeleAttack = isCheckReturn = isFlyAttack = false;
        fxFire?.SetActive(false);
    }

    void StopAttackRoutines()
    {
        StopRoutine(fastRoutine);
        StopRoutine(teleRoutine);
        StopRoutine(flyRoutine);
    }

    void DrawAttacks()
    {
        SetChances();
        if (!ItemManager.isSpecialMode && maxRandomFire != 0)
        {
            randomFireSpecial = Rng.Range(0f, 101f);
            fxFire?.SetActive(HasLastShot);
        }
        if (maxFastAttack != 0 && typeEnemy != Sniper)
            isFast = Rng.Range(0f, 101f) <= maxFastAttack;
        if (maxTeleAttack != 0 && typeEnemy != Sniper && !isFast)
            isTeleAttack = Rng.Range(0f, 101f) <= maxTeleAttack;
    }

    void SetChances()
    {
        if (Battle is not { } battle)
            return;
        if (battle.isCampaign)
            SetCampaignChances();
        else if (battle.multiPlayer || battle.fourPvP)
            maxFastAttack = rateTargetPlayer = maxRandomFire = waveIndex;
        else if (battle.isTournament)
            maxRandomFire = Math.Min(waveIndex, 30);
        else if (battle.endless)
            maxFastAttack = rateTargetPlayer = maxRandomFire = Math.Min(0.2f * waveIndex, 20);
        if (!ItemManager.isSpecialMode || !ItemManager.isSpecialDrone)
            return;
        if (ItemManager.droneSpecialMode != 0)
        {
            maxTeleAttack = ItemManager.droneSpecialMode * (ItemManager.levelDroneSpecial - 1) + 10;
            maxFastAttack = Math.Min(maxTeleAttack, 20);
        }
        rateTargetPlayer = maxFastAttack;
    }

    void SetCampaignChances()
    {
        maxTeleAttack = maxRandomFire = GameManager.levelScene switch { < 121 => 0, <= 128 => 3, <= 132 => 11, _ => 12 };
        if (GameManager.difficultLevelCampaign > 0)
            maxRandomFire += 5;
        if (GameManager.difficultLevelCampaign != 2)
            return;
        typeAttack = Rng.Range(0, 2);
        if (typeAttack == 0)
            (maxFastAttack, rateTargetPlayer) = (14, 20);
    }

    /// <summary>Flies home once an attack is over. Its place may have moved on meanwhile.</summary>
    void ReturnToSlot()
    {
        const float Near = 0.02f;
        if (!isCheckReturn || !posReturn.IsAlive() || posReturn.Parent == mTransform || twnMove is { IsActive: true })
            return;
        if (MathF.Abs(mTransform.Position.X - posReturn.Position.X) > Near)
            Track(mTransform.TweenPosition(posReturn.Position, 0.2f).Ease(Ease.Linear));
    }

    /// <summary>The place goes back under the enemy that left it.</summary>
    void TakeSlotBack()
    {
        if (!posReturn.IsAlive())
            return;
        posReturn.SetParent(mTransform, keepWorld: false);
        posReturn.LocalPosition = Vector2.Zero;
    }

    /// <summary>Who went without being removed may have left its place behind, and lost it with its formation.</summary>
    void RenewSlot()
    {
        if (posReturn == null || (posReturn.IsAlive() && posReturn.Parent == mTransform))
            return;
        if (!posReturn.IsAlive())
            posReturn = new GameObject("Return", parent: mTransform).Transform;
        TakeSlotBack();
    }

    /// <summary>Beyond the sides of the field no enemy keeps a place.</summary>
    const float SideOfField = 4;

    bool IsSlotOutside => posReturn.IsAlive() && MathF.Abs(posReturn.Position.X) > SideOfField;

    Vector2 SlotPosition => posReturn.IsAlive() ? posReturn.Position : mTransform.Position;

    static IEnumerator Arrival(Tween move)
    {
        while (move.IsActive)
            yield return null;
    }
}
