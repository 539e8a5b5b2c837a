namespace Fernhollow.Foundation.Services.Modules;

/// <summary>A worker inside a <see cref="ModuleService{T}"/> or in the <see cref="ModuleManager"/>.</summary>
public interface IModule : IDisposable
{
    void OnRegister();

    void OnGameInitialized();
}
