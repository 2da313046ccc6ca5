namespace Vantorix.Game;

/// <summary>
/// Fires a shot: muzzle flash, sound, and the pattern of the current ship. Also the conditions that disable the weapon.
/// </summary>
public partial class PlayerController
{
    /// <summary>Minimum seconds between two sounds, for ships that fire too fast to play one for every shot.</summary>
    static readonly Dictionary<int, float> SoundGaps = new()
    {
        [ShipIndex.Ship3] = 0.12f,
        [ShipIndex.Ship5] = 0.651f,
        [ShipIndex.Ship9] = 0.651f,
    };

    /// <summary>Ships whose shot sound cuts off the previous one.</summary>
    static readonly int[] SingleSoundShips =
    [
        ShipIndex.Ship2,
        ShipIndex.Ship4,
        ShipIndex.Ship5,
        ShipIndex.Ship9,
        ShipIndex.Ship10,
    ];

    /// <summary>The shot sound of each ship, by ship index.</summary>
    public string[] clip = [];
    public AudioSource? mAudioSource;
    public float timeplaySound = 0.3f;
    public ParticleSystem? psFireMuzzle;

    public ParticleSystem? psEBomb;

    /// <summary>Whether the ship carries an electro bomb, or is ship 1 or 2 in its evolved form.</summary>
    bool GlowsElectric =>
        (bombType == BombType.Electro && ItemManager.activeBoom)
        || (isEvolved && typeBull is ShipIndex.Ship1 or ShipIndex.Ship2);

    /// <summary>Whether a boss has disabled the weapon.</summary>
    public bool shootBanned;
    public bool isOnShotBanMiniGame;

    /// <summary>Whether the ship is transforming. It neither fires nor can be hit meanwhile.</summary>
    public bool isPlayingTransAnim;
    public ShieldType shieldType;

    public event Action<bool>? onShootBanned;

    BombType _bombType;
    bool _shootBanned = true;

    public BombType bombType
    {
        get => _bombType;
        set
        {
            _bombType = value;
            Play(psEBomb, value == BombType.Electro);
        }
    }

    public void Fire(bool super)
    {
        psFireMuzzle?.Play();
        PlayShotSound();
        Play(psEBomb, GlowsElectric);
        int level = tableLevel;
        switch (typeBull)
        {
            case ShipIndex.Ship1:
                if (isEvolved)
                    FireRedEvolve(level);
                else
                    Fire1(level);
                break;
            case ShipIndex.Ship2:
                Fire2(level);
                break;
            case ShipIndex.Ship3:
                Fire3(level);
                break;
            case ShipIndex.Ship4:
                Fire4(level);
                break;
            case ShipIndex.Ship5:
                Fire5(super);
                break;
            case ShipIndex.Ship6:
                Fire6(level);
                break;
            case ShipIndex.Ship7:
                Fire7(level);
                break;
            case ShipIndex.Ship8:
                Fire8(level);
                break;
            case ShipIndex.Ship9:
                Fire9(level);
                break;
            case ShipIndex.Ship10 when player.ship10Controller is { isAllowAttack: true }:
                Fire10_Main(level);
                Fire10_Laser(dmgLaser10, super);
                break;
            case ShipIndex.Ship11:
                Fire11(level);
                Fire11_Sub(level);
                break;
            case ShipIndex.Ship12:
                Fire12(level);
                break;
            case ShipIndex.Ship13:
                Fire13(level);
                break;
        }
    }

    void PlayShotSound()
    {
        if (mAudioSource == null || SoundManager.instance.GetSoundPref() != 1)
            return;
        mAudioSource.Clip = typeBull < clip.Length ? clip[typeBull] : "";
        if (!SoundGaps.TryGetValue(typeBull, out float gap))
        {
            PlayShotAudio();
        }
        else if (timeplaySound <= 0)
        {
            PlayShotAudio();
            timeplaySound = gap;
        }
    }

    public void PlayShotAudio()
    {
        if (mAudioSource is not { Clip: { Length: > 0 } sound })
            return;
        if (SingleSoundShips.Contains(typeBull))
            mAudioSource.Play();
        else
            mAudioSource.PlayOneShot(sound);
    }

    public bool CheckShootBanned()
    {
        _shootBanned =
            shootBanned
            || isFrozen
            || player.tempState == TemperatureState.frozen
            || isOnShotBanMiniGame
            || MGPongGame.instance is { isGameStarted: true }
            || UIGameplay.instance is { numBulletCircle: > 0 }
            || GameManager.Instance is { countMove: < ShipPhase.InPlay }
            || GameManager.IsDecided
            || isPlayingTransAnim;
        currentMGShipSkin?.ActivateLasers(!_shootBanned);
        onShootBanned?.Invoke(_shootBanned);
        return _shootBanned;
    }

    public bool GetShootBanned() => _shootBanned;

    /// <summary>Starts or stops an optional effect, unless it is already in that state.</summary>
    internal static void Play(ParticleSystem? effect, bool isOn)
    {
        if (!effect.IsAlive() || effect.IsPlaying == isOn)
            return;
        if (isOn)
            effect.Play();
        else
            effect.Stop();
    }
}
