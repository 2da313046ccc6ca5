namespace Vantorix.Game;

// The special attack, which takes the place of every eleventh volley.
public sealed partial class Ship11Weapon
{
    static readonly float[] BurnDamagePerSecond = CreateDamageByPower(
        levels0To7: [6, 6.5f, 7, 7.5f, 8, 8.5f, 9, 9.5f],
        levels8To15: [10, 10.5f, 11, 12, 13, 14.5f, 16, 17.5f],
        super: 20
    );

    enum Special
    {
        None,
        Frost,
        Fire,
    }

    public GameObject? FrostChosenEffect;
    public GameObject? FireChosenEffect;

    /// <summary>The special attack that is about to take effect.</summary>
    Special chosenSpecial;
    float secondsToSpecial;
    int specialPower;

    /// <summary>Chooses frost or fire at random, and announces it with an effect before it begins.</summary>
    void ChooseSpecial(int level)
    {
        bool isFrost = GameRandom.Range(0, 2) == 1;
        chosenSpecial = isFrost ? Special.Frost : Special.Fire;
        specialPower = level;
        secondsToSpecial = VolleyInterval;
        GameObject? effect = isFrost ? FrostChosenEffect : FireChosenEffect;
        effect?.SetActive(true);
    }

    void AdvanceSpecial(float delta)
    {
        if (chosenSpecial == Special.None)
            return;
        secondsToSpecial -= delta;
        if (secondsToSpecial <= 0)
            ReleaseSpecial();
    }

    void ReleaseSpecial()
    {
        bool isFrost = chosenSpecial == Special.Frost;
        chosenSpecial = Special.None;
        SoundManager.Instance.PlayEffect(isFrost ? Sounds.Ship11Frost : Sounds.Ship11Fire);
        if (isFrost)
        {
            FrostEnemies();
            return;
        }
        BurningZone zone = Pools.Spawn<BurningZone>(SuperMode.BurningFieldTemplate);
        zone.DamagePerSecond = DamageBonuses.Apply(BurnDamagePerSecond[specialPower]);
    }

    /// <summary>Slows down the bullets of all enemies. The effect lasts, and every frost adds to it.</summary>
    void FrostEnemies()
    {
        Ship.ShieldPulses.IceEffect?.Play();
        FrostPulseEffect?.SetActive(true);
        bool breaksShields = Skin == 1;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (!enemy.IsBoss)
                enemy.Fire.BaseBulletSpeed *= 0.7f;
            if (breaksShields && enemy.ShieldBubble != null)
            {
                enemy.Shield.HasCycle = false;
                enemy.Shield.TurnOff();
            }
        }
    }
}
