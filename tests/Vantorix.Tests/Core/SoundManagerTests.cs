namespace Vantorix.Tests;

public class SoundManagerTests
{
    const string Clip = "ClickButtonMachine", Effect = "Enemy_Die";

    public SoundManagerTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        for (int i = 0; i < 60; i++)
            World.Tick();
    }

    static int Heard(Action play)
    {
        int before = Audio.VoicesPlaying;
        play();
        return Audio.VoicesPlaying - before;
    }

    [Fact]
    public void One_frame_hears_an_effect_three_times_at_most()
    {
        SoundManager sounds = SoundManager.Instance;
        Assert.Equal(3, Heard(() =>
        {
            for (int i = 0; i < 5; i++)
                sounds.PlaySoundFx(Effect);
        }));
        World.Tick();
        Assert.Equal(1, Heard(() => sounds.PlaySoundFx(Effect)));
    }

    [Fact]
    public void Buttons_click_in_a_paused_game_but_never_twice_at_once()
    {
        TimeScale.Request("test", 0);
        SoundManager sounds = SoundManager.Instance;
        Assert.Equal(1, Heard(() =>
        {
            sounds.PlaySoundUI(Clip);
            sounds.PlaySoundUI(Clip);
        }));
        World.Tick();
        World.Tick();
        Assert.Equal(1, Heard(() => sounds.PlaySoundUI(Clip)));
    }

    [Fact]
    public void Both_switches_are_kept()
    {
        SoundManager.Instance.SetSoundPref(0);
        SoundManager.Instance.SetMusicPref(0);
        World.Tick();
        TestProfile.Restart();
        SoundManager sounds = SoundManager.Instance;
        Assert.Equal((0, 0, false), (sounds.GetSoundPref(), sounds.GetMusicPref(), sounds.isSfxOn));
        Assert.Equal(0, Heard(() => sounds.PlaySoundFx(Effect)));
    }

    [Fact]
    public void Shots_get_louder_with_the_ships_power() =>
        Assert.Equal([0.3933f, 0.4252f], ((bool[])[false, true]).Select(special => MathF.Round(SoundManager.ShotVolume(10, 1, special), 4)));
}
