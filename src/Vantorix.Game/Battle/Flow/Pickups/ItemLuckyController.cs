namespace Vantorix.Game;

/// <summary>The prize of the lucky enemy that crosses the screen. Its sprite shows what it is.</summary>
public sealed class ItemLuckyController : DropItem
{
    const int MinGold = 5;
    const int MaxGold = 20;
    const int GoldStep = 100;

    /// <summary>
    /// A prize for the random numbers below <paramref name="End"/>, out of 100: either a reward or an immediate effect.
    /// </summary>
    readonly record struct Prize(
        int End,
        TypeRewardAll Good = TypeRewardAll.NONE,
        string Picture = "",
        Action? Helps = null
    );

    static readonly Prize[] Prizes =
    [
        new(35, TypeRewardAll.GOLD),
        new(48, Picture: "pickups/power-up", Helps: static () => PlayerController.Instance.LevelBullUp(1)),
        new(58, Picture: "pickups/super", Helps: static () => Player.Instance.SuperPower(0)),
        new(
            68,
            Picture: "pickups/life",
            Helps: static () =>
            {
                GiveBooster(TypeRewardAll.ITEM_LIFE, isUsable: true);
                Player.Instance.safeZone?.SetActive(true);
            }
        ),
        new(
            78,
            Picture: "pickups/shield",
            Helps: static () => GiveBooster(TypeRewardAll.ITEM_SHIELD, GameManager.Instance.canShowInGameItem)
        ),
        new(
            88,
            Picture: "pickups/bomb",
            Helps: static () => GiveBooster(TypeRewardAll.ITEM_MISSILE, GameManager.Instance.canShowInGameItem)
        ),
        new(95, TypeRewardAll.CRYSTAL),
        new(97, TypeRewardAll.NORMAL_CHEST),
        new(98, TypeRewardAll.EPIC_CHEST),
        new(99, TypeRewardAll.TICKET_MINISHIP),
        new(100, TypeRewardAll.PIECE),
    ];

    /// <summary>
    /// Gives the player a booster for this battle. It goes into stock instead if the player already has one, if the
    /// battle is won, or if the mode does not allow it.
    /// </summary>
    /// <param name="isUsable">Whether the mode allows the booster in battle.</param>
    static void GiveBooster(TypeRewardAll reward, bool isUsable)
    {
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, booster => booster.Stock == reward)!;
        if (!booster.IsChosen() && isUsable && !GameManager.IsDecided)
        {
            booster.Choose(true);
            return;
        }
        Rewards.Grant(reward, 1, TransactionSource.LuckyBonus, null);
        UIGameplay.instance?.foundInBattle.Add(reward);
    }

    public SpriteRenderer sprBonus = null!;

    /// <summary>Index in the table of prizes.</summary>
    public int typeLucky;

    protected override float WaitCollect => 0.5f;

    protected override void Jump() => body.Push(speed * new Vector2(RandomJumpX(), 0.7f));

    protected override void OnEnable()
    {
        base.OnEnable();
        int drawn = Rng.Range(0, 100);
        typeLucky = Array.FindIndex(Prizes, prize => drawn < prize.End);
        Prize prize = Prizes[typeLucky];
        sprBonus.Sprite = prize.Helps != null ? Sprite.Load(prize.Picture) : Rewards.Icon(prize.Good);
        sprBonus.Transform.LocalScale = new Vector2(Math.Min(1, 0.6f / (sprBonus.Sprite?.Size.X ?? 1)));
    }

    protected override void OnCollected()
    {
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
        Prize prize = Prizes[typeLucky];
        prize.Helps?.Invoke();
        PlayerController.RefreshPowerDisplay();
        if (prize.Good == TypeRewardAll.NONE)
        {
            UIShipTalk.ShowTalk(sprBonus.Sprite, 1);
            return;
        }
        int amount = prize.Good == TypeRewardAll.GOLD ? Rng.Range(MinGold, MaxGold + 1) * GoldStep : 1;
        string token = MGUtils.NewId_FromRandomLong();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimLuckyBonus(typeLucky, token);
        Rewards.Grant(prize.Good, amount, TransactionSource.LuckyBonus, token);
        UIShipTalk.ShowTalk(sprBonus.Sprite, amount);
        UIGameplay.instance?.foundInBattle.AddRange(Enumerable.Repeat(prize.Good, amount));
    }
}
