using System.Collections;

namespace Vantorix.Game;

// The extra attacks of an enemy, and their chances.
public partial class Enemy
{
    public bool isFast;
    public bool isTeleAttack;
    public bool isFlyAttack;
    public bool isTeleporting;
    public bool isCheckReturn;

    /// <summary>Drawn on the highest campaign difficulty, where 0 gives the enemy a chance to dive.</summary>
    public int typeAttack;

    // Chances in percent: that a dive aims at the ship, that the enemy fires when it dies, that it dives, and that it
    // teleports.
    public float rateTargetPlayer;
    public float maxRandomFire;
    public float maxFastAttack;
    public float maxTeleAttack;

    /// <summary>Random roll for the shot on death; -1 if not rolled.</summary>
    public float randomFireSpecial = -1;

    /// <summary>Whether the enemy fires when it dies. It glows until then.</summary>
    bool HasDeathShot => randomFireSpecial >= 0 && randomFireSpecial <= maxRandomFire;

    /// <summary>Marks the enemy's place in the formation while it attacks.</summary>
    public Transform? posReturn;
    public int waveIndex;

    Routine? fastRoutine;
    Routine? teleRoutine;
    Routine? flyRoutine;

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

    void RollAttacks()
    {
        SetChances();
        if (!ItemManager.isSpecialMode && maxRandomFire != 0)
        {
            randomFireSpecial = Rng.Range(0f, 101f);
            fxFire?.SetActive(HasDeathShot);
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
        maxTeleAttack = maxRandomFire = GameManager.levelScene switch
        {
            < 121 => 0,
            <= 128 => 3,
            <= 132 => 11,
            _ => 12,
        };
        if (GameManager.CampaignDifficulty != CampaignDifficulty.Medium)
            maxRandomFire += 5;
        if (GameManager.CampaignDifficulty != CampaignDifficulty.Crazy)
            return;
        typeAttack = Rng.Range(0, 2);
        if (typeAttack == 0)
        {
            maxFastAttack = 14;
            rateTargetPlayer = 20;
        }
    }

    /// <summary>
    /// Moves the enemy to its place once an attack is over, as the formation may have moved on meanwhile.
    /// </summary>
    void ReturnToSlot()
    {
        const float Near = 0.02f;
        if (!isCheckReturn || !posReturn.IsAlive() || posReturn.Parent == mTransform || twnMove is { IsActive: true })
            return;
        if (MathF.Abs(mTransform.Position.X - posReturn.Position.X) > Near)
            Track(mTransform.TweenPosition(posReturn.Position, 0.2f).Ease(Ease.Linear));
    }

    /// <summary>Reattaches the marker of its place to the enemy.</summary>
    void ReattachSlot()
    {
        if (!posReturn.IsAlive())
            return;
        posReturn.SetParent(mTransform, keepWorld: false);
        posReturn.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Restores the marker of its place. An enemy that was not removed properly may have left it in its formation, and
    /// lost it with that.
    /// </summary>
    void RestoreSlot()
    {
        if (posReturn == null || (posReturn.IsAlive() && posReturn.Parent == mTransform))
            return;
        if (!posReturn.IsAlive())
            posReturn = new GameObject("Return", parent: mTransform).Transform;
        ReattachSlot();
    }

    /// <summary>
    /// Distance from the centre beyond which an enemy's place is outside the field. A diving enemy does not return
    /// there, but is removed.
    /// </summary>
    const float FieldHalfWidth = 4;

    bool IsSlotOutside => posReturn.IsAlive() && MathF.Abs(posReturn.Position.X) > FieldHalfWidth;

    Vector2 SlotPosition => posReturn.IsAlive() ? posReturn.Position : mTransform.Position;

    static IEnumerator WaitForMove(Tween move)
    {
        while (move.IsActive)
            yield return null;
    }
}
