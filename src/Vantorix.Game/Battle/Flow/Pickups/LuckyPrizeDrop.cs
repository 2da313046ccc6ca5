namespace Vantorix.Game;

/// <summary>The prize of the lucky enemy that crosses the screen. Its sprite shows what it is.</summary>
public sealed class LuckyPrizeDrop : RewardDrop
{
    const int MinGoldUnits = 5;
    const int MaxGoldUnits = 20;
    const int GoldPerUnit = 100;

    /// <summary>
    /// Either a reward or an immediate effect. A number from 0 to 99 is drawn, and the first prize applies whose
    /// <paramref name="DrawnBelow"/> is greater.
    /// </summary>
    readonly record struct Prize(
        int DrawnBelow,
        RewardType Reward = RewardType.None,
        string Picture = "",
        Action? ApplyEffect = null
    );

    static readonly Prize[] Prizes =
    [
        new(35, RewardType.Gold),
        new(48, Picture: "pickups/power-up", ApplyEffect: static () => PlayerController.Instance.Power.Raise(1)),
        new(
            58,
            Picture: "pickups/super",
            ApplyEffect: static () => PlayerController.Instance.SuperMode.Start(secondsPassed: 0)
        ),
        new(
            68,
            Picture: "pickups/life",
            ApplyEffect: static () =>
            {
                GiveBooster(RewardType.ExtraLife);
                PlayerShip.Instance.SafeZone.ShowExtraLife();
            }
        ),
        new(78, Picture: "pickups/shield", ApplyEffect: static () => GiveBooster(RewardType.Shield)),
        new(88, Picture: "pickups/bomb", ApplyEffect: static () => GiveBooster(RewardType.BombBooster)),
        new(95, RewardType.Crystal),
        new(97, RewardType.NormalChest),
        new(98, RewardType.EpicChest),
        new(99, RewardType.DroneTicket),
        new(100, RewardType.ShipPiece),
    ];

    public SpriteRenderer Picture = null!;

    /// <summary>Index in the table of prizes.</summary>
    public int PrizeIndex;

    protected override float CollectDelay => 0.5f;

    protected override void Jump() => Body.ApplyImpulse(JumpSpeed * new Vector2(PickJumpX(), 0.7f));

    protected override void OnEnable()
    {
        base.OnEnable();
        int roll = GameRandom.Range(0, 100);
        PrizeIndex = Array.FindIndex(Prizes, prize => roll < prize.DrawnBelow);
        Prize prize = Prizes[PrizeIndex];
        Picture.Sprite = prize.ApplyEffect != null ? Sprite.Load(prize.Picture) : Rewards.FindIcon(prize.Reward);
        Picture.Transform.LocalScale = new Vector2(Math.Min(1, 0.6f / (Picture.Sprite?.Size.X ?? 1)));
    }

    protected override void OnCollected()
    {
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        Prize prize = Prizes[PrizeIndex];
        prize.ApplyEffect?.Invoke();
        PowerDisplay.Refresh();
        if (prize.Reward == RewardType.None)
        {
            ShipSpeechBubble.ShowFoundReward(Picture.Sprite, 1);
            return;
        }
        int amount =
            prize.Reward == RewardType.Gold ? GameRandom.Range(MinGoldUnits, MaxGoldUnits + 1) * GoldPerUnit : 1;
        string token = BindingTokens.Create();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogLuckyBonus(PrizeIndex, token);
        Rewards.Grant(prize.Reward, amount, TransactionSource.LuckyBonus, token);
        ShipSpeechBubble.ShowFoundReward(Picture.Sprite, amount);
        // The result shows how often a reward is in this list.
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(prize.Reward, amount));
    }

    /// <summary>
    /// Gives the player a booster for this battle. It goes into stock instead if the player already has one, if the
    /// battle is decided, or if the mode does not allow it.
    /// </summary>
    static void GiveBooster(RewardType reward)
    {
        LoadoutBooster booster = LoadoutBoosters.Find(reward);
        // Extra lives can be used in all modes.
        bool isUsable = reward == RewardType.ExtraLife || BattleManager.Instance.Mode.CanTakeItems;
        if (!booster.IsSelected() && isUsable && !BattleManager.IsDecided)
        {
            booster.SetSelected(true);
            return;
        }
        Rewards.Grant(reward, 1, TransactionSource.LuckyBonus, null);
        BattleScreen.Instance?.FoundRewards.Add(reward);
    }
}
