namespace Vantorix.Tests;

public class BootTests
{
    readonly StartupLanguageLoader loader;

    public BootTests()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        loader = new GameObject("Loader").Add<StartupLanguageLoader>();
    }

    sealed class Service : Component, IStartupLoad
    {
        public Signal LoadDoneEvent { get; } = new();
    }

    Service[] Services(int count)
    {
        Service[] made = [.. Enumerable.Range(0, count).Select(i => new GameObject($"Service {i}").Add<Service>())];
        loader.managers.AddRange(made);
        return made;
    }

    static void Seconds(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
            World.Tick();
    }

    [Fact]
    public void The_start_goes_on_without_a_service_that_never_answers()
    {
        Services(1);
        Seconds(14.5f);
        Assert.False(StartupLanguageLoader.isReleased);
        Seconds(1);
        Assert.True(StartupLanguageLoader.isReleased);
    }

    [Fact]
    public void The_slowest_service_is_not_waited_for()
    {
        Service[] services = Services(5);
        Seconds(0.5f);
        foreach (Service service in services[..3])
            service.LoadDoneEvent.Raise();
        Assert.False(StartupLanguageLoader.isReleased);
        services[4].LoadDoneEvent.Raise();
        Assert.True(StartupLanguageLoader.isReleased);
    }
}
