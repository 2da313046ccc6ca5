namespace Vantorix.Game;

/// <summary>What an enemy drops.</summary>
public enum EnemyDrop
{
    /// <summary>A pickup chosen by the drop rules, or nothing.</summary>
    ByDropRules = 0,
    PowerUp = 1,
    SuperMode = 2,
}

// The wave's data on an enemy, and what follows from it.
public partial class Enemy
{
    // Kinds that differ from the others in more than their look.
    public const int Burster = 11;
    public const int Sniper = 12;
    public const int Jellyfish = 13;

    /// <summary>
    /// The enemy's look, from 0 to 21. <see cref="Burster"/> and <see cref="Sniper"/> also behave in their own way.
    /// </summary>
    public int Kind;
    public int ScoreForKill;
    public bool CanDropPickup;
    public int DropChancePercent;

    /// <summary>What the enemy drops if <see cref="DropChancePercent"/> allows it.</summary>
    public EnemyDrop PossibleDrop;

    /// <summary>
    /// The power-up that the enemy visibly carries, and always drops. <see cref="EnemyDrop.ByDropRules"/> means none.
    /// </summary>
    public EnemyDrop CarriedDrop;
    public bool HasExtraChallengeGold;

    public bool IsShooter;

    /// <summary>Whether the enemy drops bombs instead of firing bullets.</summary>
    public bool IsBomber;

    /// <summary>Whether its bombs leave a burning area behind.</summary>
    public bool HasDangerZoneBombs;
    public float BaseBulletSpeed;

    /// <summary>Seconds before the first shot.</summary>
    public float FireStartDelay;

    /// <summary>Whether the enemy fires again after each <see cref="FireInterval"/>, and not only once.</summary>
    public bool ShouldFireRepeatedly;
    public float FireInterval;
    public float FireIntervalDeviation;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int FireChancePercent = 100;

    /// <summary>Whether the enemy's shield goes down and up in turn.</summary>
    public bool HasShieldCycle;
    public float ShieldPhaseSeconds;

    /// <summary>Whether the enemy freezes the ship when it dies.</summary>
    public bool IsFrostEnemy;

    /// <summary>Whether this is a large enemy with an attack of its own.</summary>
    public bool HasBigAttack;

    /// <summary>The attack of a large enemy, as an index in <see cref="BigAttacks"/>.</summary>
    public int BigAttackIndex;

    /// <summary>Element of the blast on the enemy's death; None for no blast.</summary>
    public ElementType DeathBlastElement;
    public ElementalTrail? ElementalTrail;

    // Marks by which players recognise what an enemy can do or carries.
    public GameObject? BigAttackMark;
    public GameObject? DeathShotMark;
    public GameObject? FrostMark;
    public GameObject? PowerUpMark;

    bool HasPowerUp => CarriedDrop != EnemyDrop.ByDropRules && !IsWithoutDrops;

    /// <summary>Copies the wave's data to this enemy, which may change it during its life.</summary>
    /// <param name="maxFireDeviation">Maximum deviation from the interval between shots, in seconds.</param>
    public void ApplyWaveData(EnemyData data, float maxFireDeviation = 0)
    {
        TrackedHealth = data.Health;
        DropChancePercent = data.DropChancePercent;
        PossibleDrop = data.PossibleDrop;
        ScoreForKill = data.ScoreForKill;
        BaseBulletSpeed = data.BulletSpeed;
        FireInterval = data.FireInterval;
        ShieldPhaseSeconds = data.ShieldPhaseSeconds;
        FireStartDelay = data.FireStartDelay;
        CarriedDrop = data.CarriedDrop;
        Kind = data.Kind;
        FireChancePercent = data.FireChancePercent;
        HasBigAttack = data.BigAttackFlag != 0;
        IsShooter = data.IsShooter;
        IsBomber = data.IsBomber;
        ShouldFireRepeatedly = data.ShouldFireRepeatedly;
        HasShieldCycle = data.HasShieldCycle;
        IsFrostEnemy = data.IsFrostEnemy;
        HasExtraChallengeGold = data.HasExtraChallengeGold;
        HasDangerZoneBombs = data.HasDangerZoneBombs;
        CanDropPickup = true;
        IsFlinching = false;
        PowerUpMark?.SetActive(HasPowerUp);
        if (BigAttackMark.Exists())
        {
            BigAttackMark.SetActive(HasBigAttack || HasExtraChallengeGold);
            // An index beyond the list means that the template has chosen the attack.
            if (HasBigAttack && BigAttackIndex < BigAttacks.Length)
                BigAttackIndex = GameRandom.Range(0, BigAttacks.Length);
        }
        if (maxFireDeviation != 0)
            FireIntervalDeviation = GameRandom.Range(-maxFireDeviation, maxFireDeviation);
    }

    /// <summary>Starts a new life. Must be called after <see cref="ApplyWaveData"/>.</summary>
    public void StartInWave()
    {
        if (!IsInExtraWave && !IsPrizeCarrier)
            WaveTracker.Enter(this);
        if (Kind == Sniper)
            IsShooter = false;
        if (!IsSquid)
        {
            ShowLook();
            CallLater(nameof(StartAnimation), DrawAnimationDelay());
        }
        PrepareFirstShot();
        SetEntryShield(false);
        StartShieldCycle();
        ResetAttacks();
        RollAttacks();
        SetUpHealth();
        if (!IsMiniBoss && !IsBossOrPart && !IsLarge && !IsEscort && !IsSquid && !IsInExtraWave)
            FlyAttackPlanner.Instance?.TryMakeAttacker(this, isEscort: false);
    }

    void ShowLook()
    {
        const int KindsWithVariants = 10;
        int[]? variants = Battle?.EnemyColorVariants;
        int variant = -1;
        if (variants != null && Kind < Math.Min(KindsWithVariants, variants.Length))
            variant = variants[Kind];
        Look?.Show(Kind, variant);
    }

    void PrepareFirstShot()
    {
        if (Battle is { Mode.IsEvent: true })
        {
            if (IsFrozen)
                return;
            if (GunSilenceSecondsLeft <= 0 && IsShooter && GameRandom.Range(0, 2) == 0)
                IsShooter = false;
        }
        if (!CanFireNow)
            return;
        SecondsToNextShot = FireStartDelay;
        EnemyShots.PreloadBullets(this);
    }

    void SetUpHealth()
    {
        MaxHealth = Health;
        // In other modes, PlayedLevel still holds the last campaign level played.
        bool isCampaignLevel = Battle is { Mode.IsCampaign: true } or { Mode.IsBossCampaign: true };
        if (isCampaignLevel && CurrentBattle.Level is >= 121 and <= 128 && !IsMiniBoss)
            MaxHealth *= 1.5f;
        MaxHealth += MaxHealth * CurrentBattle.CampaignDifficultyIndex * 0.5f;
        FrostMark?.SetActive(IsFrostEnemy);
        if (IsFrostEnemy)
            MaxHealth *= 1.5f;
        if (CurrentMission.IsForSkin)
            MaxHealth *= 1.15f;
        if (CurrentMission.IsRunning && CurrentMission.IsForDrone)
        {
            float levelBonus = CurrentMission.DroneMissionNumber switch
            {
                1 => 1.3f,
                2 or 3 => 1.8f,
                4 or 5 => 2,
                _ => 2.5f,
            };
            MaxHealth += MaxHealth * (CurrentMission.DroneMissionStep * 0.5f + levelBonus);
        }
        if (Battle is { Mode.IsEvent: true })
        {
            bool isEarlyLevel = CurrentBattle.Level < 13;
            MaxHealth *= isEarlyLevel ? 1.8f : 2.5f;
            BaseBulletSpeed *= isEarlyLevel ? 0.9f : 1;
        }
        if (Battle is { Mode.IsUniverseX: true })
            UniverseXManager.Instance.ShowEnemyLook(this, Kind);
        Health = MaxHealth;
    }

    /// <summary>Scales the original maximum health. The enemy keeps the fraction of it that it still has.</summary>
    public void ScaleMaxHealth(float factor)
    {
        if (UnscaledMaxHealth == 0)
            UnscaledMaxHealth = Math.Max(MaxHealth, Health);
        float fraction = Health <= MaxHealth && MaxHealth > 0 ? Health / MaxHealth : 1;
        MaxHealth = UnscaledMaxHealth * factor;
        Health = MaxHealth * fraction;
    }

    public virtual void SetFullHealth(float health) => Health = MaxHealth = health;
}
