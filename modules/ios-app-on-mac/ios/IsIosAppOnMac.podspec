Pod::Spec.new do |s|
  s.name           = 'IsIosAppOnMac'
  s.version        = '1.0.0'
  s.summary        = 'Tells whether the app runs on a Mac'
  s.author         = ''
  s.homepage       = 'https://docs.expo.dev/modules/'
  s.license        = 'Proprietary'
  s.platforms      = { :ios => '16.4' }
  s.source         = { git: '' }
  s.static_framework = true
  s.swift_version  = '5.9'

  s.dependency 'ExpoModulesCore'

  s.source_files = '**/*.swift'
end
