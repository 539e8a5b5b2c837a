/*
 * Follows one small serializer, Counter, through the save service: autosave, pause, restart,
 * conversion of older files, slots and backups. Start builds a fresh host and returns the
 * initialized service with its counter, so calling it again acts as a restart on the same data
 * folder. Tests change the value through Set and compare the text on disk with Header plus the
 * number. A negative value makes Serialize throw, which is how a failing save is provoked.
 */
using System.Globalization;
using System.Security.Cryptography;
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Serialization;
using Fernhollow.Foundation.Services;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Serialization;

public sealed class SerializationServiceTests : IDisposable
{
    private readonly TestHost _host = new();

    /// <summary>
    /// What a save of the current version starts with; the serializer's own text follows directly,
    /// as in Header + "7".
    /// </summary>
    private static string Header => $$"""|/-{"$id":"1","Version":"{{GameVersionUtilities.GetGameRelease()}}"}-/|""";

    /// <summary>
    /// The name is the lower-case hex MD5 of the serializer's name with a fixed ending. Reading the
    /// property also creates the folder, so a test can place a file before the service has started.
    /// </summary>
    private static string SaveFile => Path.Combine(
        Directory.CreateDirectory(Path.Combine(Application.DataFolder, "savegame")).FullName,
        Convert.ToHexStringLower(MD5.HashData("CountermQQrtv47_hyc&%"u8)) + ".json");

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Changes_are_saved_after_two_minutes_and_on_pause_and_survive_a_restart()
    {
        var (_, counter) = Start();
        counter.Set(7);
        // At 115 seconds the two minutes are not over; ten more seconds cross them.
        _host.Wait(115);
        Assert.False(File.Exists(SaveFile));
        _host.Wait(10);
        Assert.Equal(Header + "7", File.ReadAllText(SaveFile));

        counter.Set(8);
        _host.Host.SetPaused(true);
        Assert.Equal(8, Start().Counter.Value);
    }

    /// <summary>
    /// The first case has an older version, so ConvertOldJson joins "5", "0" and "13" to "5013".
    /// The second has no main file and is read from the one ending in _bak. The others cannot be
    /// read and leave the counter at 0.
    /// </summary>
    [Theory]
    [InlineData("""|/-{"Version":"0.13"}-/|5""", "", 5013)]
    [InlineData("HEADER5", "_bak", 5)]
    [InlineData("HEADERnonsense", "", 0)]
    [InlineData("""|/-{"Version":"new"}-/|5""", "", 0)]
    [InlineData("|/-{-/|5", "", 0)]
    [InlineData("|/-{", "", 0)]
    public void Old_files_are_converted_and_damaged_ones_leave_the_defaults(string text, string suffix, int expected)
    {
        // Attribute arguments must be constants, so the header with the running version is filled
        // in here.
        File.WriteAllText(SaveFile + suffix, text.Replace("HEADER", Header));
        Assert.Equal(expected, Start().Counter.Value);
    }

    [Fact]
    public void A_failed_save_keeps_the_old_file_and_a_slot_brings_a_deleted_one_back()
    {
        var (service, counter) = Start();
        counter.Set(1);
        service.SerializeGame();
        // The save of -1 fails and leaves the file with "1" in place, which is what the slot then
        // stores.
        counter.Set(-1);
        _host.AllowErrors("Could not serialize Counter");
        service.SerializeGame();
        service.SaveTo("spring");
        Assert.True(service.DeleteSaveGame("COUNTER"));
        // The counter still holds -1, so this save fails as well and does not create the deleted
        // file again. The name given for deletion may differ in case.
        service.SerializeGame();
        Assert.False(File.Exists(SaveFile));

        Assert.False(service.LoadFrom("winter"));
        Assert.True(service.LoadFrom("spring"));
        Assert.Equal(Header + "1", File.ReadAllText(SaveFile));
        // An empty slot name and names that climb out of the folder are refused.
        Assert.All(["", "..", "../.."], slot => Assert.Throws<ArgumentException>(() => service.SaveTo(slot)));
    }

    [Fact]
    public void A_backup_outlasts_a_broken_save_and_brings_back_files_without_costing_any()
    {
        var (service, counter) = Start();
        counter.Set(1);
        service.SerializeGame();
        var backup = Path.Combine(Path.GetDirectoryName(SaveFile)!, "_bak");
        Assert.Empty(Directory.GetFiles(backup));

        var files = Assert.IsType<StandardSaveDataProcessor>(service.Processor);
        files.StoreBackup();
        // Restoring must replace this broken save and leave alone the file below, which the backup
        // does not know.
        File.WriteAllText(SaveFile, "half a sa");
        File.WriteAllText(SaveFile + ".later", "new");
        files.ReStoreBackup();
        Assert.Equal([Header + "1", "new"], [File.ReadAllText(SaveFile), File.ReadAllText(SaveFile + ".later")]);

        files.DeleteBackup();
        // With the backup gone, restoring changes nothing.
        files.ReStoreBackup();
        Assert.Equal(Header + "1", File.ReadAllText(SaveFile));

        // Where no backup can be made, the save must still go through.
        Directory.Delete(backup);
        File.WriteAllText(backup, "");
        counter.Set(2);
        service.SerializeGame();
        Assert.Equal(Header + "2", File.ReadAllText(SaveFile));
    }

    [Fact]
    public void A_failing_autosave_is_tried_again_only_after_the_interval()
    {
        Start().Counter.Set(-1);
        _host.AllowErrors("Could not serialize");
        // The time passes the two-minute mark once. A service that tried again at each step would
        // log more than one error.
        _host.Wait(130);
        Assert.Single(_host.Logged, entry => entry.Type == LogType.Error);
    }

    private (SerializationService Service, Counter Counter) Start()
    {
        // The restart empties the service registry, so the Register calls below create new
        // instances whose state can come only from disk.
        _host.RestartHost();
        var (service, counter) = (ServiceManager.Register<SerializationService>(), ServiceManager.Register<Counter>());
        ServiceManager.OnRegisteredAll();
        service.StartRoutine(service.Initialize());
        _host.WaitUntil(() => service.IsInitialized);
        return (service, counter);
    }

    private sealed class Counter : IService, IGameSerializer
    {
        public int Value { get; private set; }
        public bool Serialized { get; set; }
        public bool DeSerialized { get; set; }

        public void Set(int value)
        {
            Value = value;
            // Tells the service that there is something new to write.
            Serialized = false;
        }

        /// <summary>
        /// The checked cast throws for negative values.
        /// </summary>
        public string Serialize() => $"{checked((uint)Value)}";

        public void Deserialize(string json) => Value = int.Parse(json, CultureInfo.InvariantCulture);

        public string ConvertOldJson(string oldJson, int gameVersion, int patchVersion) => $"{oldJson}{gameVersion}{patchVersion}";

        public void OnAllDeserialized() { }
    }
}
