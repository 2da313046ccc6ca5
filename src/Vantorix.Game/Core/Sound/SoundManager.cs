namespace Vantorix.Game;

/// <summary>Every sound of the interface, every effect and all music, by the name of the clip; and the player's two switches.</summary>
public partial class SoundManager : Singleton<SoundManager>
{
    const string Effects = "SFX", Music = "BGM", Interface = "UI";
    const string SoundKey = "Sound", MusicKey = "Music";
    const float Silence = -80;
    const float ClickGap = 0.02f;
    const int maxOneShots = 3, JustNow = 6;

    /// <summary>The level of the music while it is on, in decibels.</summary>
    public static float MAX_BGM_MIXER_VOLUME = -2;

    readonly Dictionary<string, double> lastPlayed = [];
    readonly Dictionary<string, int> oneShotCount = [];
    AudioSource uiSource = null!;
    int uiBegan = -JustNow;
    float _sfxVolume = 1;

    public static SoundManager instance => Instance;

    public bool isPlayingMenu { get; private set; }
    public bool isSfxOn { get; private set; } = true;

    /// <summary>0 to 1.</summary>
    public float sfxVolume
    {
        get => _sfxVolume;
        set
        {
            _sfxVolume = Math.Clamp(value, 0, 1);
            ApplyEffects();
        }
    }

    protected override void Wake()
    {
        SetInstance(this);
        if (Transform.Parent == null)
            GameObject.Persist();
        uiSource = GameObject.Add<AudioSource>();
        uiSource.Group = Interface;
        SetSoundPref(GetSoundPref(), save: false);
        ApplyMusic(GetMusicPref());
    }

    protected override void LateUpdate()
    {
        oneShotCount.Clear();
        EndSteadySounds();
    }

    /// <summary>1 is on.</summary>
    public int GetSoundPref() => MGEncryptedData.GetInt(SoundKey, 1);

    public int GetMusicPref() => MGEncryptedData.GetInt(MusicKey, 1);

    public void SetSoundPref(int value, bool save = true)
    {
        if (save)
            MGEncryptedData.SetInt(SoundKey, value);
        Context.soundSetting = value;
        isSfxOn = value != 0;
        ApplyEffects();
    }

    void ApplyEffects()
    {
        float decibels = isSfxOn ? _sfxVolume * -Silence + Silence : Silence;
        Audio.SetGroupVolume(Effects, decibels);
        Audio.SetGroupVolume(Interface, decibels);
    }

    public void SetMusicPref(int value)
    {
        MGEncryptedData.SetInt(MusicKey, value, skipSaveGap: true);
        ApplyMusic(value);
    }

    static void ApplyMusic(int value)
    {
        Context.musicSetting = value;
        Audio.SetGroupVolume(Music, value != 0 ? MAX_BGM_MIXER_VOLUME : Silence);
    }

    /// <summary>
    /// A looping or long sound takes the place of the last one, unless that has only just begun: a gift is taken and unpacked at once.
    /// The click and one-shots ring over it.
    /// </summary>
    public void PlaySoundUI(string clipName, bool isLoop = false, bool isOneShot = false, float dupDelay = 0, float pitch = 1)
    {
        bool isClick = clipName == GAMESTATE.SOUND_CLICK;
        if (IsTooSoon(clipName, isClick ? ClickGap : dupDelay) || !Audio.HasClip(clipName))
            return;
        if (isClick || isOneShot)
        {
            uiSource.PlayOneShot(clipName, pitch: pitch);
            return;
        }
        if (!uiSource.Loop && Time.Frame - uiBegan < JustNow)
            uiSource.LetRing();
        uiBegan = Time.Frame;
        uiSource.Clip = clipName;
        uiSource.Loop = isLoop;
        uiSource.Play();
    }

    /// <summary>
    /// At most three plays of one clip in a frame: mass hits must not add up to a bang. What ends with its scene ends silently.
    /// Side: see <see cref="SideOf"/>.
    /// </summary>
    public void PlaySoundFx(string? clipName, float volume = 1, float dupDelay = 0, float pitch = 1, float side = 0)
    {
        if (!isSfxOn || Scenes.IsUnloading || IsBehindScreen || string.IsNullOrEmpty(clipName) || IsTooSoon(clipName, dupDelay))
            return;
        int played = oneShotCount.GetValueOrDefault(clipName);
        if (played >= maxOneShots)
            return;
        oneShotCount[clipName] = played + 1;
        Audio.Play(clipName, volume, pitch, 0, Effects, side);
    }

    /// <summary>What happens at an edge of the field is heard a little more from there.</summary>
    public static float SideOf(Vector2 at)
    {
        const float Edge = 3.6f, Most = 0.5f;
        return Math.Clamp(at.X / Edge, -1, 1) * Most;
    }

    /// <summary>One of the clips, by chance.</summary>
    public void PlaySoundFx(string[]? clips, float volume = 1, float dupDelay = 0, float pitch = 1, float side = 0)
    {
        if (!MGUtils.IsNullOrEmpty(clips))
            PlaySoundFx(clips!.GetRandomElement(), volume, dupDelay, pitch, side);
    }

    public void PlaySoundFx(SoundEffect? spd)
    {
        if (spd != null)
            PlaySoundFx(spd.clips, spd.volume, spd.dupDelay, spd.pitchRange.GetRandomWithin());
    }

    /// <summary>Real time, so that buttons click in a paused game too.</summary>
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

    /// <summary>An unknown name lets the current music go on.</summary>
    public void PlayMusic(string clipName, bool isLoop)
    {
        if (clipName is not (GAMESTATE.MUSIC_MENU1 or GAMESTATE.MUSIC_MENU2))
            isPlayingMenu = false;
        Audio.PlayMusic(clipName, isLoop);
    }

    public void PlayMenuMusicBg()
    {
        if (isPlayingMenu)
            return;
        PlayMusic(GAMESTATE.MUSIC_MENU1, true);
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

    /// <summary>Effects are short and ring out.</summary>
    public void StopSoundFx() => burst = null;

    public void StopAllSound()
    {
        StopMusic();
        StopSoundFx();
        StopSoundUI();
    }
}
