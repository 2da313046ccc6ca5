namespace Vantorix.Game;

/// <summary>A pickup that falls straight down and is collected on touch.</summary>
public abstract class FallingBonus : Component
{
    const float Bottom = -10;

    public float speed = 2.2f;

    protected override void OnEnable() => GameManager.Instance?.droppingBonuses.Add(this);

    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);

    protected override void Update()
    {
        if (!GameManager.IsReviveOffered)
            Transform.Position -= new Vector2(0, speed * Time.Delta);
        if (Transform.Position.Y <= Bottom)
            Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        SoundManager.instance.PlaySoundFx(Sounds.SOUND_COIN);
        OnCollected();
        Player.Instance.SpawnEffectTakeBonus();
        Pools.Despawn(GameObject);
    }

    protected abstract void OnCollected();
}

/// <summary>A bomb for the whole screen, or a ship with high power.</summary>
public sealed class BonusBomb : FallingBonus
{
    public const int Bomb = 0;
    public const int StrongShip = 1;

    const int PowerShip = ShipIndex.Ship10;
    const int Power = 8;

    /// <summary><see cref="Bomb"/> or <see cref="StrongShip"/>.</summary>
    public int type;

    protected override void OnCollected()
    {
        if (type != Bomb)
        {
            Player.Instance.SetShip(PowerShip, Power);
            return;
        }
        ItemInGamePlay.Instance.BoomClick(false);
    }
}

/// <summary>An event coin, which flies to the coin counter.</summary>
public sealed class BonusEvent : Component
{
    static readonly Vector2 CounterPosition = new(1.8f, -6);

    public SpriteRenderer sprItem = null!;
    public Sprite?[] listItem = [];

    protected override void OnEnable()
    {
        GameManager.Instance?.droppingBonuses.Add(this);
        if (listItem.Length > 0)
            sprItem.Sprite = listItem[Rng.Range(0, listItem.Length)];
        Transform
            .TweenPosition(CounterPosition, 1.5f)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                UIGameplay.instance?.UpdateTotalEventCoin(1);
                Pools.Despawn(GameObject);
            });
    }

    protected override void OnDisable() => GameManager.Instance?.droppingBonuses.Remove(this);
}
