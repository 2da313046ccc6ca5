namespace Vantorix.Game;

/// <summary>
/// Plays all interface sounds, effects and music by the name of the clip, and holds the player's two switches.
/// </summary>
public partial class SoundManager : PersistentSingleton<SoundManager>
{
    const string Effects = "SFX";
    const string Music = "BGM";
    const string Interface = "UI";
    internal const string SoundKey = "Sound";
    internal const string MusicKey = "Music";
    const float Silence = -80;
    const float ClickGap = 0.02f;
    const int maxOneShots = 3;
    const int MinUiSoundFrames = 6;

    /// <summary>Volume of the music while it is on, in decibels.</summary>
    public static float MAX_BGM_MIXER_VOLUME = -2;

    readonly Dictionary<string, double> lastPlayed = [];
    readonly Dictionary<string, int> oneShotCount = [];
    AudioSource uiSource = null!;
    int uiStartFrame = -MinUiSoundFrames;
    float _sfxVolume = 1;

    public static SoundManager instance => Instance;

    public bool isPlayingMenu { get; private set; }
    public bool isSfxOn { get; private set; } = true;

    /// <summary>From 0 to 1.</summary>
    public float sfxVolume
    {
        get => _sfxVolume;
        set
        {
            _sfxVolume = Math.Clamp(value, 0, 1);
            ApplyEffectVolume();
        }
    }

    protected override void Wake()
    {
        uiSource = GameObject.Add<AudioSource>();
        uiSource.Group = Interface;
        SetSoundPref(GetSoundPref(), save: false);
        ApplyMusicVolume(GetMusicPref());
    }

    protected override void LateUpdate()
    {
        oneShotCount.Clear();
        StopUnusedLoops();
    }

    /// <summary>Returns 1 if sound is on.</summary>
    public int GetSoundPref() => MGEncryptedData.GetInt(SoundKey, 1);

    public int GetMusicPref() => MGEncryptedData.GetInt(MusicKey, 1);

    public void SetSoundPref(int value, bool save = true)
    {
        if (save)
            MGEncryptedData.SetInt(SoundKey, value);
        Context.soundSetting = value;
        isSfxOn = value != 0;
        ApplyEffectVolume();
    }

    void ApplyEffectVolume()
    {
        float decibels = isSfxOn ? _sfxVolume * -Silence + Silence : Silence;
        Audio.SetGroupVolume(Effects, decibels);
        Audio.SetGroupVolume(Interface, decibels);
    }

    public void SetMusicPref(int value)
    {
        MGEncryptedData.SetInt(MusicKey, value, skipSaveGap: true);
        ApplyMusicVolume(value);
    }

    static void ApplyMusicVolume(int value)
    {
        Context.musicSetting = value;
        Audio.SetGroupVolume(Music, value != 0 ? MAX_BGM_MIXER_VOLUME : Silence);
    }

    /// <summary>Plays the sound of a click on a button.</summary>
    public static void PlayClick() => Instance.PlaySoundUI(Sounds.SOUND_CLICK);

    /// <summary>
    /// Plays an interface sound. Clicks and one-shots overlap others. Any other sound replaces the previous one, unless
    /// that has only just begun: when the player claims a gift, for example, two sounds start at the same moment.
    /// </summary>
    public void PlaySoundUI(
        string clipName,
        bool isLoop = false,
        bool isOneShot = false,
        float dupDelay = 0,
        float pitch = 1
    )
    {
        bool isClick = clipName == Sounds.SOUND_CLICK;
        if (IsTooSoon(clipName, isClick ? ClickGap : dupDelay) || !Audio.HasClip(clipName))
            return;
        if (isClick || isOneShot)
        {
            uiSource.PlayOneShot(clipName, pitch: pitch);
            return;
        }
        if (!uiSource.Loop && Time.Frame - uiStartFrame < MinUiSoundFrames)
            uiSource.LetFinish();
        uiStartFrame = Time.Frame;
        uiSource.Clip = clipName;
        uiSource.Loop = isLoop;
        uiSource.Play();
    }

    /// <summary>
    /// Plays an effect, but each clip at most three times in a frame, so that mass hits do not become too loud. Objects
    /// that are destroyed with their scene are silent. For <paramref name="side"/> see <see cref="PanOf"/>.
    /// </summary>
    public void PlaySoundFx(string? clipName, float volume = 1, float dupDelay = 0, float pitch = 1, float side = 0)
    {
        if (
            !isSfxOn
            || Scenes.IsUnloading
            || IsBattleCovered
            || string.IsNullOrEmpty(clipName)
            || IsTooSoon(clipName, dupDelay)
        )
            return;
        int played = oneShotCount.GetValueOrDefault(clipName);
        if (played >= maxOneShots)
            return;
        oneShotCount[clipName] = played + 1;
        Audio.Play(clipName, volume, pitch, 0, Effects, side);
    }

    /// <summary>
    /// Returns the stereo position of an event: at an edge of the field, it is heard slightly from that side.
    /// </summary>
    public static float PanOf(Vector2 position)
    {
        const float Edge = 3.6f;
        const float MaxPan = 0.5f;
        return Math.Clamp(position.X / Edge, -1, 1) * MaxPan;
    }

    /// <summary>Plays one of the clips, chosen at random.</summary>
    public void PlaySoundFx(string[]? clips, float volume = 1, float dupDelay = 0, float pitch = 1, float side = 0)
    {
        if (!MGUtils.IsNullOrEmpty(clips))
            PlaySoundFx(clips!.GetRandomElement(), volume, dupDelay, pitch, side);
    }

    public void PlaySoundFx(SoundEffect? effect)
    {
        if (effect != null)
            PlaySoundFx(effect.clips, effect.volume, effect.dupDelay, effect.pitchRange.GetRandomWithin());
    }

    /// <summary>Uses real time, so that buttons also click in a paused game.</summary>
    bool IsTooSoon(string clipName, float gap)
    {
        if (gap <= 0)
            return false;
        double now = Time.UnscaledNow;
        if (lastPlayed.GetValueOrDefault(clipName) > now - gap)
            return true;
        lastPlayed[clipName] = now;
        return false;
    }

    /// <summary>Plays music. An unknown name leaves the current music playing.</summary>
    public void PlayMusic(string clipName, bool isLoop)
    {
        if (clipName is not (Sounds.MUSIC_MENU1 or Sounds.MUSIC_MENU2))
            isPlayingMenu = false;
        Audio.PlayMusic(clipName, isLoop);
    }

    public void PlayMenuMusicBg()
    {
        if (isPlayingMenu)
            return;
        PlayMusic(Sounds.MUSIC_MENU1, true);
        isPlayingMenu = true;
    }

    public void StopMusic()
    {
        isPlayingMenu = false;
        Audio.StopMusic();
    }

    public void StopSoundUI()
    {
        uiSource.Stop();
        uiSource.Loop = false;
    }

    /// <summary>Stops the current burst. Single effects are short and play to their end.</summary>
    public void StopSoundFx() => burst = null;

    public void StopAllSound()
    {
        StopMusic();
        StopSoundFx();
        StopSoundUI();
    }
}
