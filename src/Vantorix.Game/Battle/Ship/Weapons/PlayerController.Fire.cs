namespace Vantorix.Game;

/// <summary>
/// Fires a shot: muzzle flash, sound, and the pattern of the current ship. Also the conditions that disable the weapon.
/// </summary>
public partial class PlayerController
{
    /// <summary>Minimum seconds between two sounds, for ships that fire too fast to play one for every shot.</summary>
    static readonly Dictionary<int, float> SoundGaps = new()
    {
        [2] = 0.12f,
        [4] = 0.651f,
        [8] = 0.651f,
    };

    /// <summary>Ships whose shot sound cuts off the previous one.</summary>
    static readonly int[] SingleSoundShips = [1, 3, 4, 8, 9];

    /// <summary>The shot sound of each ship, by weapon index.</summary>
    public string[] clip = [];
    public AudioSource? mAudioSource;
    public float timeplaySound = 0.3f;
    public ParticleSystem? psFireMuzzle;

    public ParticleSystem? psEBomb;

    /// <summary>Whether the ship carries an electro bomb, or is ship 1 or 2 in its evolved form.</summary>
    bool GlowsElectric => (bombType == BombType.Electro && ItemManager.activeBoom) || (isEvolved && typeBull is 0 or 1);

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
            case 0:
                if (isEvolved)
                    FireRedEvolve(level);
                else
                    Fire1(level);
                break;
            case 1:
                Fire2(level);
                break;
            case 2:
                Fire3(level);
                break;
            case 3:
                Fire4(level);
                break;
            case 4:
                Fire5(super);
                break;
            case 5:
                Fire6(level);
                break;
            case 6:
                Fire7(level);
                break;
            case 7:
                Fire8(level);
                break;
            case 8:
                Fire9(level);
                break;
            case 9 when player.ship10Controller is { isAllowAttack: true }:
                Fire10_Main(level);
                Fire10_Laser(dmgLaser10, super);
                break;
            case 10:
                Fire11(level);
                Fire11_Sub(level);
                break;
            case 11:
                Fire12(level);
                break;
            case 12:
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
            || GameManager.Instance is { countMove: < 2 }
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
