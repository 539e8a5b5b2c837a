using Fernhollow.Foundation.Languages;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Ui.Sprites;

/// <summary>Finds sprites by atlas and name, with a stand-by picture in place of a failure, and keeps the shown garden's atlas.</summary>
public sealed class SpriteService : Manager<SpriteService>
{
    private const string HerbPrefix = "Herb_";

    private readonly Dictionary<string, object> _loading = [];
    private AssetHandle<Atlas>? _gardenAtlas;

    public SpriteService()
    {
        RichText.Materials = StyleHelper.OutlineOf;
        RichText.Sprites = name => name.StartsWith(HerbPrefix, StringComparison.Ordinal)
            ? GetSprite(SpriteAtlasName.DwarfHealer, $"icon_{name}")
            : GetSprite(SpriteAtlasName.MainElementsAtlas, $"icon_{name}");
    }

    public static Sprite DefaultSprite => KitArt.Sprout ?? Plate.Card;

    public static Sprite DefaultLogoSprite => GetSprite(SpriteAtlasName.LogoAtlas, "Fern_Logo_EN");

    public Atlas? CurrentGardenAtlas => _gardenAtlas?.Result;

    /// <summary>The biome whose atlas is loaded; empty when none is.</summary>
    public string LastGardenBiome { get; private set; } = "";

    /// <summary>Whether the last request for a garden atlas has finished, well or not.</summary>
    public bool GardenAtlasLoaded { get; private set; }

    public static Sprite GetSprite(SpriteAtlasName atlas, string name) => Art.Get($"{atlas}/{name}") ?? DefaultSprite;

    public static Sprite GetSprite(DataIcon icon) => GetSprite(icon.SpriteAtlasName, icon.FileName);

    /// <summary>The picture of a product or a currency.</summary>
    public static Sprite IconOf(int id) => GetSprite(SpriteAtlasName.MainElementsAtlas, $"icon_{id}");

    /// <summary>The logo in the device's language, or the English one.</summary>
    public static Sprite GetLogoSprite() =>
        Art.Find($"{SpriteAtlasName.LogoAtlas}/Fern_Logo_{LanguageHelper.GetLanguageCode(LanguageHelper.DeviceLanguage)}")
        ?? DefaultLogoSprite;

    /// <summary>Text that is no colour gives transparent black.</summary>
    public static Color GetColorByHex(string hexCode) => Color.TryParse(hexCode, out var color) ? color : Color.Clear;

    /// <summary>Loads a sprite by address and hands it over on a later frame.</summary>
    public void SetSprite(string address, Action<Sprite> callback)
    {
        var load = AssetLoader.Load<Sprite>(address);
        After(load.Done, () => callback(load.Result ?? DefaultSprite));
    }

    public Sprite GetGardenSprite(string name) =>
        (CurrentGardenAtlas is { } atlas ? Art.Get($"{atlas.Name}/{name}") : null) ?? DefaultSprite;

    public void LoadGardenAtlas(string biomeName)
    {
        if (biomeName == LastGardenBiome)
        {
            GardenAtlasLoaded = true;
            return;
        }

        UnloadGardenAtlas();
        var load = AssetLoader.Load<Atlas>($"Garden_{biomeName}");
        After(load.Done, () =>
        {
            if (load.Succeeded)
            {
                (_gardenAtlas, LastGardenBiome) = (load, biomeName);
            }

            GardenAtlasLoaded = true;
        });
    }

    public void UnloadGardenAtlas()
    {
        GardenAtlasLoaded = false;
        LastGardenBiome = "";
        _gardenAtlas?.Release();
    }

    /// <summary>Steps for the caller to run. Requests for one address share a load, and only success calls back.</summary>
    public IEnumerator<Wait> LoadAtlasBundle<T>(string address, Action<AssetHandle<T>>? callback) where T : class
    {
        if (_loading.GetValueOrDefault(address) is not AssetHandle<T> load)
        {
            _loading[address] = load = AssetLoader.Load<T>(address);
        }

        yield return load.Done;
        if (load.Succeeded)
        {
            callback?.Invoke(load);
            _loading.Remove(address);
        }
    }
}

/// <summary>The game's logo in the device's language.</summary>
public sealed class ChangeLogo() : Image(SpriteService.GetLogoSprite());
